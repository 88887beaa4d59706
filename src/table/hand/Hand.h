#pragma once
#include <string>
#include <string_view>

#include "table/hand/HandConst.h"

namespace pelnarpoker_hand {
// A poker hand of up to seven cards: its value, and the cards that make it. The server decides who wins; this tells the
// player what he holds.
//
//   Hand("Ah Kh 2c 2d Kd").HandType()    TwoPair
class Hand {
public:
    explicit Hand(std::string_view cards);

    uint32_t HandValue;
    uint64_t CardMask;
    uint64_t MadeHandCardMask = 0; // the pair, the straight…; empty for a high card
    uint64_t BestHandCardMask = 0; // the five cards that count

    HandConst::HandType HandType() const { return GetHandType(HandValue); }
    std::string CardsStr() const { return Parse(CardMask); }

    // The larger value is the better hand. More than seven cards give 0.
    static uint32_t Evaluate(uint64_t cardMask);
    static uint32_t Evaluate(uint64_t cardMask, uint64_t& madeHandCardMask);
    static uint32_t Evaluate(uint64_t cardMask, uint64_t& madeHandCardMask, uint64_t& bestHandCardMask);
    static HandConst::HandType GetHandType(uint32_t handValue);

    // "Ah Kd 2c"; whatever is no card is skipped.
    static uint64_t Parse(std::string_view cards, char sep = ' ');
    // Highest rank first.
    static std::string Parse(uint64_t cardMask);
    static int GetCardCount(uint64_t cardMask);
    static uint64_t GetRandomMask(int cards);
};
} // namespace pelnarpoker_hand
