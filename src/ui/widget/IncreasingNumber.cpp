#include "ui/widget/IncreasingNumber.h"

// The way back of an unsigned number is a negative one.
template <class Signed, class T> static float Way(T dest, T last, float rate)
{
    return float(Signed(std::make_unsigned_t<T>(dest) - std::make_unsigned_t<T>(last))) * rate;
}

int32_t IncreasingInt::CalculateLerpNumber(int32_t dest, int32_t last, float rate) const
{
    return int32_t(double(last) + double(float(int64_t(dest) - last) * rate));
}

uint32_t IncreasingLong::CalculateLerpNumber(uint32_t dest, uint32_t last, float rate) const
{
    return last + uint32_t(std::max(0.0f, Way<int32_t>(dest, last, rate)));
}

int64_t IncreasingUint::CalculateLerpNumber(int64_t dest, int64_t last, float rate) const
{
    return last + int64_t(Way<int64_t>(dest, last, rate));
}

uint64_t IncreasingUlong::CalculateLerpNumber(uint64_t dest, uint64_t last, float rate) const
{
    return last + uint64_t(std::max(0.0f, Way<int64_t>(dest, last, rate)));
}
