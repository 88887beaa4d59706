/*
 * Draws from a 64-bit Mersenne Twister, seeded by the caller, by the counter that Repeat starts,
 * or by the random device.
 */
#include "engine/basics/Random.h"

#include <atomic>

static std::atomic<uint64_t> s_nextSeed; // 0: any

static uint64_t AnySeed()
{
    return s_nextSeed ? s_nextSeed++ : uint64_t(std::random_device()()) << 32 | std::random_device()();
}

Random::Random()
    : Random(AnySeed())
{
}

// The lowest bit keeps the counter from being 0, even for seed 0.
void Random::Repeat(uint64_t seed) { s_nextSeed = seed << 32 | 1; }

Random::Random(uint64_t seed)
    : _generator(seed)
{
}

int Random::Range(int first, int end)
{
    // An empty or reversed range gives first, without a draw.
    return end > first ? std::uniform_int_distribution(first, end - 1)(_generator) : first;
}

float Random::Range(float first, float last)
{
    // The highest 24 bits fill a float's fraction exactly.
    return first + (last - first) * (float(_generator() >> 40) / float((1 << 24) - 1));
}
