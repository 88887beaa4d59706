/*
 * Checks the hand evaluator in several ways: a table of known hands, a count over all five-card
 * hands, a brute-force comparison for seven cards and conversions between text and masks. A card
 * set is a 64-bit mask with one bit per card, and a greater value means a stronger hand.
 */
#include "table/hand/Hand.h"

#include <gtest/gtest.h>

namespace pelnarpoker_hand {
using Type = HandConst::HandType;

TEST(HandTest, KnowsWhatTheCardsMake)
{
    // The field places holds the low 20 bits of the value, five hex digits of ranks from 2 to E
    // for the ace. Two pair 0xED00C reads ace, king, then the queen as kicker in the last digit.
    // Straights store just their top card, so one from ace to five gives 5. The field made leaves
    // kickers out, best includes them.
    struct {
        const char* cards;
        Type type;
        uint32_t places;
        const char *made, *best;
    } const cases[] = {
        { "As Ks Qs Js Ts", Type::RoyalStraightFlush, 14, "As Ks Qs Js Ts", "As Ks Qs Js Ts" },
        { "Kh Qh Jh Th 9h", Type::StraightFlush, 13, "Kh Qh Jh Th 9h", "Kh Qh Jh Th 9h" },
        { "Tc 9c 8c 7c 6c 5c 4c", Type::StraightFlush, 10, "Tc 9c 8c 7c 6c", "Tc 9c 8c 7c 6c" },
        { "5c 4c 3c 2c Ac Kc Qc", Type::StraightFlush, 5, "Ac 5c 4c 3c 2c", "Ac 5c 4c 3c 2c" },
        { "Kc Kd Kh Ks 2c 2d 2h", Type::FourOfAKind, 0xD0002, "Kc Kd Kh Ks", "Kc Kd Kh Ks 2c" },
        { "9h 9d 5c 5d 5h 9s 2c", Type::FullHouse, 0x95000, "9d 9h 9s 5c 5d", "9d 9h 9s 5c 5d" },
        { "Ac 3c 5c 7c 9c Kd Kh", Type::Flush, 0xE9753, "Ac 9c 7c 5c 3c", "Ac 9c 7c 5c 3c" },
        { "Ah 2c 3d 4s 5h", Type::Straight, 5, "Ah 5h 4s 3d 2c", "Ah 5h 4s 3d 2c" },
        { "2h 3c 4d 5s 6h", Type::Straight, 6, "6h 5s 4d 3c 2h", "6h 5s 4d 3c 2h" },
        { "7s 7h 7d Kc Qd 2c 3c", Type::ThreeOfAKind, 0x700DC, "7d 7h 7s", "Kc Qd 7d 7h 7s" },
        { "Ac Ad Kc Kd Qs Qh 2s", Type::TwoPair, 0xED00C, "Ac Ad Kc Kd", "Ac Ad Kc Kd Qh" },
        { "Jc Jd 8s 6h 4d 3c 2c", Type::Pair, 0xB0864, "Jc Jd", "Jc Jd 8s 6h 4d" },
        { "Ah Kd", Type::HighCard, 0xED000, "", "Ah Kd" }, { "", Type::HighCard, 0, "", "" },
        { "Ah Kd Qs Js 9c 7c 5d 3d", Type::HighCard, 0, "", "" }, // one too many
    };
    for (const auto& one : cases) {
        const Hand hand(one.cards);
        EXPECT_EQ(hand.HandType(), one.type) << one.cards;
        EXPECT_EQ(hand.HandValue & 0xFFFFF, one.places) << one.cards;
        EXPECT_EQ(Hand::Parse(hand.MadeHandCardMask), one.made) << one.cards;
        EXPECT_EQ(Hand::Parse(hand.BestHandCardMask), one.best) << one.cards;
    }
}

TEST(HandTest, AllFiveCardHandsAreWhatCombinatoricsCount)
{
    int counts[10] = {};
    for (uint64_t mask = 0x1F; mask < 1ull << 52;) {
        ++counts[int(Hand::GetHandType(Hand::Evaluate(mask)))];
        // From 0x1F: lowest is 1, next is 0x20, the changed bits 0x3F shifted by two give 0xF, and
        // the new mask is 0x2F.
        const uint64_t lowest = mask & -mask, next = mask + lowest; // the next mask with five bits
        mask = next | ((mask ^ next) >> 2) / lowest;
    }
    // In order of hand type, from high card to royal flush. They add up to 2,598,960, the number
    // of ways to draw 5 of 52.
    const int expected[10] = { 1302540, 1098240, 123552, 54912, 10200, 5108, 3744, 624, 36, 4 };
    for (int type = 0; type < 10; ++type)
        EXPECT_EQ(counts[type], expected[type]) << type;
}

TEST(HandTest, SevenCardsAreWorthTheirBestFive)
{
    for (int round = 0; round < 20'000; ++round) {
        const uint64_t cards = Hand::GetRandomMask(7);
        uint32_t best = 0;
        // Removes each pair of cards once, which leaves the 21 five-card subsets. Clearing the
        // lowest bit moves on to the next card.
        for (uint64_t first = cards; first; first &= first - 1) {
            for (uint64_t second = first & (first - 1); second; second &= second - 1)
                best = std::max(best, Hand::Evaluate(cards & ~(first & -first) & ~(second & -second)));
        }
        uint64_t made, five;
        ASSERT_EQ(Hand::Evaluate(cards, made, five), best) << Hand::Parse(cards);
        ASSERT_EQ(Hand::Evaluate(five), best) << Hand::Parse(cards);
        ASSERT_EQ(Hand::GetCardCount(five), 5);
        // The cards that make the hand must all be among the best five.
        ASSERT_EQ(made & ~five, 0);
    }
}

TEST(HandTest, TextsOfCards)
{
    EXPECT_EQ(Hand::Parse(Hand::Parse("2c Ah Kd")), "Ah Kd 2c");
    // Case doesn't matter, and a repeated card sets the same bit, so it counts once.
    EXPECT_EQ(Hand::Parse(Hand::Parse("as,AS,tD", ',')), "As Td");
    EXPECT_EQ(Hand::Parse("10h 5x A"), 0);
    EXPECT_EQ(Hand::GetRandomMask(0), 0);
    // Asking for more cards than the deck has yields the whole deck.
    EXPECT_EQ(Hand::GetRandomMask(60), HandConst::Cards52Mask);
}
} // namespace pelnarpoker_hand
