#pragma once
#include <cstdint>

namespace pelnarpoker_hand {
// A card mask has one bit for each card: 13 for each suit, from the deuce up to the ace.
//
// A hand value has the hand's type in its highest byte. Below stand, in places of 4 bits, the ranks that decide between
// hands of the type, so the larger value is the better hand.
struct HandConst {
    static constexpr int AllRanksCount = 13;
    static constexpr int ClubsOffset = 0, DiamondsOffset = 13, HeartsOffset = 26, SpadesOffset = 39;

    static constexpr int HandTypeShift = 24;
    static constexpr uint32_t HandValueHighCardBegin = 0u << HandTypeShift;
    static constexpr uint32_t HandValuePairBegin = 1u << HandTypeShift;
    static constexpr uint32_t HandValueTwoPairBegin = 2u << HandTypeShift;
    static constexpr uint32_t HandValueThreeOfAKindBegin = 3u << HandTypeShift;
    static constexpr uint32_t HandValueStraightBegin = 4u << HandTypeShift;
    static constexpr uint32_t HandValueFlushBegin = 5u << HandTypeShift;
    static constexpr uint32_t HandValueFullhouseBegin = 6u << HandTypeShift;
    static constexpr uint32_t HandValueFourOfAKindBegin = 7u << HandTypeShift;
    static constexpr uint32_t HandValueStraightFlushBegin = 8u << HandTypeShift;
    static constexpr uint32_t HandValueRoyalStraightFlush = HandValueStraightFlushBegin + 14;

    static constexpr uint64_t Cards52Mask = (1ull << 52) - 1;

    enum class SuitType { Clubs, Diamonds, Hearts, Spades, Max };
    enum class HandType {
        HighCard,
        Pair,
        TwoPair,
        ThreeOfAKind,
        Straight,
        Flush,
        FullHouse,
        FourOfAKind,
        StraightFlush,
        RoyalStraightFlush
    };
};
} // namespace pelnarpoker_hand
