/*
 * A WELL512 generator on a ring of 16 words; equal seeds give equal numbers only while both ends
 * draw equally often.
 */
#include "net/Well512Random.h"

namespace Kuv::Common {
void Well512Random::Init(uint32_t nSeed)
{
    _index = 0;
    for (uint32_t& word : _state) {
        word = nSeed;
        nSeed = nSeed * SEQUENCE_MULTIPLIER + SEQUENCE_ADDEND; // set by the build: they are the server's
    }
}

uint32_t Well512Random::Next()
{
    const uint32_t a = _state[_index];
    // The mask wraps the ring: from index 5, 13 places on is 18, which is slot 2.
    uint32_t c = _state[(_index + 13) & 15];
    const uint32_t b = a ^ c ^ (a << 16) ^ (c << 15);
    c = _state[(_index + 9) & 15];
    c ^= c >> 11;
    const uint32_t mixed = _state[_index] = b ^ c;
    const uint32_t d = mixed ^ ((mixed << 5) & 0xDA442D24);
    // One step back: 5 becomes 4, and 0 becomes 15.
    _index = (_index + 15) & 15;
    const uint32_t next = _state[_index];
    return _state[_index] = next ^ b ^ d ^ (next << 2) ^ (b << 18) ^ (c << 28);
}

uint32_t Well512Random::Next(uint32_t minValue, uint32_t maxValue)
{
    // 10 and 15 give 10 + Next() % 5, so 10 to 14. Equal bounds would divide by zero.
    return minValue == maxValue ? maxValue : minValue + Next() % (maxValue - minValue);
}
} // namespace Kuv::Common
