#pragma once
#include "base/time/TimerOld.h"

// A number on a label that counts to its new value over a time. Its owner asks once a frame:
//
//   _stack.IncreasingSet(money.Value);
//   const uint64_t shown = _stack.currNumber();    write the label when it differs from what stands there
//
// The timer is the owner's; without one every value shows at once.
template <class T> class IncreasingNumber {
public:
    explicit IncreasingNumber(TimerOld* timer)
        : _timer(timer)
    {
    }
    virtual ~IncreasingNumber() = default;

    float desireElapsedTime() const { return _timer ? _timer->desireElapsedTime : 0; } // seconds
    void SetDesireElapsedTime(float seconds)
    {
        if (_timer)
            _timer->desireElapsedTime = seconds;
    }

    T destNumber {}; // counted to
    T lastNumber {}; // counted from; the same once the count is over

    void Set(T value) { lastNumber = destNumber = value; }
    // Goes on from what is shown now.
    void IncreasingSet(T value)
    {
        lastNumber = currNumber();
        destNumber = value;
        if (_timer)
            _timer->StartTimer();
    }

    T currNumber()
    {
        return IsIncreasing() ? CalculateLerpNumber(destNumber, lastNumber, _timer->GetElapsedRate()) : lastNumber;
    }
    bool IsIncreasing()
    {
        if (!_timer || !_timer->IsRunning())
            return false;
        if (!_timer->IsOnTime())
            return true;
        lastNumber = destNumber;
        _timer->StopTimer();
        return false;
    }

protected:
    // rate: the share of the way, below 1.
    virtual T CalculateLerpNumber(T destNumber, T lastNumber, float rate) const = 0;

private:
    Ref<TimerOld> _timer;
};

// The names of the second and third are crossed. Unsigned numbers don't count down: the old value stays until the time
// is over.

class IncreasingInt final : public IncreasingNumber<int32_t> {
public:
    using IncreasingNumber::IncreasingNumber;

protected:
    int32_t CalculateLerpNumber(int32_t dest, int32_t last, float rate) const override;
};

class IncreasingLong final : public IncreasingNumber<uint32_t> {
public:
    using IncreasingNumber::IncreasingNumber;

protected:
    uint32_t CalculateLerpNumber(uint32_t dest, uint32_t last, float rate) const override;
};

class IncreasingUint final : public IncreasingNumber<int64_t> {
public:
    using IncreasingNumber::IncreasingNumber;

protected:
    int64_t CalculateLerpNumber(int64_t dest, int64_t last, float rate) const override;
};

// Amounts of chips.
class IncreasingUlong final : public IncreasingNumber<uint64_t> {
public:
    using IncreasingNumber::IncreasingNumber;

protected:
    uint64_t CalculateLerpNumber(uint64_t dest, uint64_t last, float rate) const override;
};
