#include "engine/basics/Random.h"

Random::Random()
    : Random(uint64_t(std::random_device()()) << 32 | std::random_device()())
{
}

Random::Random(uint64_t seed)
    : _generator(seed)
{
}

int Random::Range(int first, int end)
{
    return end > first ? std::uniform_int_distribution(first, end - 1)(_generator) : first;
}

float Random::Range(float first, float last)
{
    // The highest 24 bits fill a float's fraction exactly.
    return first + (last - first) * (float(_generator() >> 40) / float((1 << 24) - 1));
}
