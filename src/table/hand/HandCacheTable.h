#pragma once
#include <array>
#include <cstdint>

namespace pelnarpoker_hand {
// What the evaluation asks about a set of ranks, for each of the 8192 sets. A rank's value is 2 for the deuce up to 14
// for the ace.
struct HandCacheTable {
    static constexpr int kSets = 1 << 13;

    static const std::array<uint8_t, kSets> rankCountTable;
    // The top of the highest five ranks in a row, where the ace may also stand below the deuce; 0 without any.
    static const std::array<uint8_t, kSets> straightTopCardTable;
    // The values of the five highest ranks in places of 4 bits, from bit 16 down; 0 where there are fewer.
    static const std::array<uint32_t, kSets> topFiveCardsTable;
};
} // namespace pelnarpoker_hand
