#pragma once
#include <array>
#include <cstdint>

namespace Kuv::Common {
// The numbers that the packets of one direction of a link carry in turn. The server runs the same generator from the
// same seed.
class Well512Random {
public:
    explicit Well512Random(uint32_t nSeed) { Init(nSeed); }
    void Init(uint32_t nSeed);

    uint32_t Next();
    // From minValue up to, but not, maxValue; equal ones draw nothing.
    uint32_t Next(uint32_t minValue, uint32_t maxValue);

private:
    std::array<uint32_t, 16> _state;
    uint32_t _index;
};
} // namespace Kuv::Common
