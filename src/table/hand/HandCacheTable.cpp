/*
 * Builds the three lookup tables at compile time by running a small function on each of the 8192
 * rank sets, so the evaluation needs no setup call.
 */
#include "table/hand/HandCacheTable.h"

#include <bit>

namespace pelnarpoker_hand {
template <class T, class F> static constexpr std::array<T, HandCacheTable::kSets> ForEachSet(F entry)
{
    std::array<T, HandCacheTable::kSets> table {};
    for (uint32_t set = 0; set < table.size(); ++set)
        table[set] = T(entry(set));
    return table;
}

constexpr std::array<uint8_t, HandCacheTable::kSets> HandCacheTable::rankCountTable =
    ForEachSet<uint8_t>([](uint32_t set) { return std::popcount(set); });

constexpr std::array<uint8_t, HandCacheTable::kSets> HandCacheTable::straightTopCardTable =
    ForEachSet<uint8_t>([](uint32_t set) {
        // The ace is copied below the deuce, which makes a bit's index its value less one. A 2 3 4
        // 5 becomes 0x201F, tops keeps bit 4, and the width is 5.
        const uint32_t withLowAce = set << 1 | set >> 12;
        const uint32_t tops = withLowAce & withLowAce << 1 & withLowAce << 2 & withLowAce << 3 & withLowAce << 4;
        return tops ? std::bit_width(tops) : 0;
    });

constexpr std::array<uint32_t, HandCacheTable::kSets> HandCacheTable::topFiveCardsTable =
    ForEachSet<uint32_t>([](uint32_t set) {
        uint32_t places = 0;
        for (int shift = 16; shift >= 0 && set; shift -= 4) {
            // Ace, king and deuce are set 0x1801 and give 0xED200.
            const uint32_t rank = std::bit_width(set) - 1;
            places |= (rank + 2) << shift;
            set ^= 1u << rank;
        }
        return places;
    });
} // namespace pelnarpoker_hand
