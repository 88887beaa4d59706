#pragma once
#include <cstdint>
#include <random>

// A generator of random numbers that can be seeded.
class Random {
public:
    Random();
    explicit Random(uint64_t seed);
    // From now on whoever gives no seed gets the same numbers in each run; for tests.
    static void Repeat(uint64_t seed);

    // From first up to, but not, end.
    int Range(int first, int end);
    float Range(float first, float last);

private:
    std::mt19937_64 _generator;
};
