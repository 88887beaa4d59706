/*
 * Plays single hands of HoldemHand with no table or server around them. Deal seats the players and
 * scripts the cards, Play feeds in actions written as words, and EndStreet leads from street to
 * street whenever nobody is on turn. The cases compare the outcome as text, so that a wrong
 * winner, pot or share shows at once. Two longer tests send random actions and bots through the
 * same EndStreet, to check that chips are conserved and that bots keep to the rules.
 */
#include "standin/game/table/HoldemHand.h"

#include <gmock/gmock.h>
#include <numeric>

#include "engine/basics/Numbers.h"
#include "engine/basics/Text.h"
#include "standin/game/table/TableScript.h"

namespace {
std::vector<std::string> Cards(const std::string& text)
{
    Random random;
    TableScript script;
    script.Deal(text);
    return script.NextDeck(random);
}

// Seats 0, 1, 2… with these stacks; the blinds are 5 and 10.
HoldemHand Deal(const std::vector<uint64_t>& stacks, int dealer, const std::string& cards = "")
{
    std::vector<HoldemHand::Player> players;
    // A player's seat is the number of those before him, so seats and stacks have the same index.
    for (const uint64_t stack : stacks)
        players.push_back({ .Seat = int(players.size()), .Stack = stack });
    return HoldemHand(players, dealer, { 5, 10 }, Cards(cards));
}

// To be called when nobody is on turn. The street is closed before the hand is asked whether it is
// over. If several players are left but cannot bet any more, the rest of the board is dealt so
// that their hands can be compared; an uncontested win needs no more cards.
bool EndStreet(HoldemHand& hand)
{
    hand.CloseStreet();
    const bool isOver = hand.IsWonUncontested() || hand.IsBettingOver();
    if (!isOver)
        hand.OpenStreet();
    else if (!hand.IsWonUncontested())
        hand.DealRest();
    return isOver;
}

// Plays "call fold check allin 40" in turn, a number being chips that are added, and says who got what from which pot.
std::string Play(HoldemHand hand, const std::string& actions)
{
    static const std::map<std::string_view, GameAction> names { { "call", GameAction::Call },
        { "fold", GameAction::Fold }, { "check", GameAction::Check }, { "allin", GameAction::Allin } };
    bool isOver = false;
    // Runs before the first action too, as the blinds alone can leave nobody to act: with stacks
    // of 1000 and 4 the hand ends without any action.
    const auto goOn = [&] {
        while (!hand.Turn() && !isOver)
            isOver = EndStreet(hand);
    };
    goOn();
    for (const std::string_view action : SplitDroppingEmpty(actions, " ")) {
        const auto name = names.find(action);
        // A word that is not in the map has to be a number, or value() throws. It goes in as a
        // raise even if it only matches the bet, like the 95 that bring a small blind of 5 up to
        // 100.
        const auto done = name != names.end() ? hand.Act(name->second)
                                              : hand.Act(GameAction::Raise, ParseNumber<uint64_t>(action).value());
        if (!done)
            return "refused: " + std::string(action);
        goOn();
    }
    if (!isOver)
        return "turn: " + std::to_string(hand.Turn()->Seat);
    std::string result;
    for (const HoldemHand::Win& win : hand.Wins())
        result += (result.empty() ? "" : ", ") + std::to_string(win.Seat) + " gets " + std::to_string(win.Chips)
            + " of pot " + std::to_string(win.Pot);
    return result;
}

// Name becomes part of the test's name, so it has to be unique and made of letters and digits.
struct Case {
    const char* Name;
    std::vector<uint64_t> Stacks;
    int Dealer;
    // Two cards for each seat from 0 on, then the board. It is empty where the cards cannot change
    // the result.
    const char* Cards;
    const char* Actions;
    const char* Result;
};

class HandRules : public testing::TestWithParam<Case> { };

TEST_P(HandRules, GiveEveryoneWhatHeWins)
{
    const Case& hand = GetParam();
    EXPECT_EQ(Play(Deal(hand.Stacks, hand.Dealer, hand.Cards), hand.Actions), hand.Result);
}

constexpr const char* kAcesKingsQueens = "As Ad Ks Kd Qs Qd 2c 3h 7d 8c 9h";
// Chips that nobody matches belong to no pot. With 100, 200 and 300 all in, pot 0 is 3 x 100, pot
// 1 is 2 x 100, and the last 100 go back to seat 2. Where folded chips stay in, the four seats
// have paid 50, 100, 10 and 100 before the flop, so pot 0 is 50 + 50 + 10 + 50 = 160 and pot 1 is
// 50 + 50. After a bet of 30 the small blind has 25 to call, so he must add 50 to raise.
INSTANTIATE_TEST_SUITE_P(Hands, HandRules,
    testing::Values(
        Case { "EverybodyFoldsToTheBigBlind", { 1000, 1000, 1000 }, 0, "", "fold fold", "2 gets 10 of pot 0" },
        Case { "TheBigBlindMayStillRaise", { 1000, 1000, 1000 }, 0, "", "call call", "turn: 2" },
        Case { "OfTwoTheDealerPaysTheSmallBlindAndBegins", { 1000, 1000 }, 1, "", "fold", "0 gets 10 of pot 0" },
        Case { "OfTwoTheOtherBeginsAfterTheFlop", { 1000, 1000 }, 1, "", "call check", "turn: 0" },
        Case { "EachAllInHasAPotOfItsOwn", { 100, 200, 300 }, 0, kAcesKingsQueens, "allin allin allin",
            "0 gets 300 of pot 0, 1 gets 200 of pot 1" },
        Case { "FoldedChipsStayInThePotsTheyWerePaidFor", { 50, 500, 500, 500 }, 0,
            "As Ad Ks Kd Qs Qd 4c 5d 2c 3h 7d 8c 9h", "100 allin 95 fold check 200 fold",
            "0 gets 160 of pot 0, 3 gets 100 of pot 1" },
        Case { "EqualHandsShareAndTheFirstBehindTheDealerGetsTheOddChip", { 1000, 1000, 1000 }, 1,
            "As Kd Ac Kh 4s 5d Qs Jd Tc 2h 2d", "25 fold 15 check check check check check check",
            "0 gets 28 of pot 0, 1 gets 27 of pot 0" },
        Case { "WhatNobodyCanCallGoesBack", { 1000, 40, 1000 }, 0, "Ks Kd As Ad 4c 5h 2c 3h 7d 8c 9h", "500 allin fold",
            "1 gets 90 of pot 0" },
        Case { "AShortBigBlindIsCalledInFull", { 1000, 1000, 4 }, 0, "4c 5h Ks Kd As Ad 2c 3h 7d 8c 9h",
            "call call check check check check check check", "2 gets 12 of pot 0, 1 gets 12 of pot 1" },
        Case { "AgainstAShortBigBlindAloneNothingIsLeftToPay", { 1000, 4 }, 0, "Ks Kd As Ad 2c 3h 7d 8c 9h", "",
            "1 gets 8 of pot 0" },
        Case { "ARaiseAddsAtLeastTheCallAgain", { 1000, 1000, 1000 }, 0, "", "30 49", "refused: 49" },
        Case { "TheLeastRaise", { 1000, 1000, 1000 }, 0, "", "30 50", "turn: 2" },
        Case { "NoCheckAgainstABet", { 1000, 1000, 1000 }, 0, "", "check", "refused: check" },
        Case { "NobodyBetsMoreThanHeHas", { 1000, 1000, 1000 }, 0, "", "1001", "refused: 1001" }),
    [](const auto& info) { return info.param.Name; });

TEST(HoldemHandTest, WhoLeavesFoldsOutOfTurn)
{
    HoldemHand hand = Deal({ 1000, 1000, 1000 }, 0);
    hand.Fold(1);
    EXPECT_EQ(hand.Turn()->Seat, 0);
    hand.Fold(0);
    EXPECT_FALSE(hand.Turn());
    EXPECT_TRUE(hand.IsWonUncontested());
}

// Whatever is tried, a hand ends and its chips only change hands.
TEST(HoldemHandTest, NoChipIsMadeOrLost)
{
    // The fixed seed makes a failing hand come again under the same number.
    Random random(7);
    for (int i = 0; i < 3000; ++i) {
        std::vector<uint64_t> stacks(size_t(random.Range(2, 10)));
        for (uint64_t& stack : stacks)
            stack = uint64_t(random.Range(1, 300));
        HoldemHand hand = Deal(stacks, random.Range(0, int(stacks.size())));
        for (int actions = 0;; ++actions) {
            // A hand that never ends fails here instead of hanging the test.
            ASSERT_LT(actions, 1000);
            if (hand.Turn())
                hand.Act(GameAction(random.Range(0, 10)), uint64_t(random.Range(0, 300)));
            else if (EndStreet(hand))
                break;
            if (random.Range(0, 50) == 0)
                hand.Fold(random.Range(0, int(stacks.size())));
        }
        uint64_t chips = 0;
        for (const HoldemHand::Player& player : hand.Players())
            chips += player.Stack;
        // The stacks do not contain the wins yet, so both are needed to reach the sum of the
        // start.
        for (const HoldemHand::Win& win : hand.Wins())
            chips += win.Chips;
        ASSERT_EQ(chips, std::accumulate(stacks.begin(), stacks.end(), uint64_t(0))) << "hand " << i;
    }
}

// Many hands of nine: most go to a flop, some to a showdown, and nobody makes a move that isn't allowed.
TEST(BotTest, PlaysLikePeople)
{
    // The bots live through all hands, each at its own seat, while the dealer moves on by one seat
    // a hand.
    std::vector<Bot> bots(9);
    int flops = 0, showdowns = 0;
    constexpr int hands = 200;
    for (int i = 0; i < hands; ++i) {
        HoldemHand hand = Deal(std::vector<uint64_t>(9, 1000), i % 9);
        while (true) {
            if (const auto* const player = hand.Turn()) {
                const Bot::Move move = bots[size_t(player->Seat)].Choose(hand);
                ASSERT_TRUE(hand.Act(move.Action, move.Chips)) << int(move.Action) << " " << move.Chips;
                continue;
            }
            if (EndStreet(hand))
                break;
        }
        flops += hand.Street() > GameBettingRound::Preflop;
        showdowns += !hand.IsWonUncontested();
    }
    // The bounds are wide because play varies: of 200 hands more than 100 see a flop, and between
    // 41 and 179 are not won by folds alone.
    EXPECT_GT(flops, hands / 2);
    EXPECT_GT(showdowns, hands / 5);
    EXPECT_LT(showdowns, hands * 9 / 10);
}
} // namespace
