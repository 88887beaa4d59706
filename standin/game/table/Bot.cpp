/*
 * Decides the moves of computer players at a hold'em table and builds the accounts they start
 * with. Choose compares a chance to win, which ChanceToWin estimates by dealing the unknown cards
 * at random, with the share of the pot that a call costs. _courage, drawn once per Bot, shifts the
 * thresholds, so two bots can act differently on the same cards. FirstAccount needs a number below
 * kCount, as it indexes kPeople.
 */
#include "standin/game/table/Bot.h"

#include <algorithm>
#include <bit>

#include "standin/game/account/PlayerAccount.h"
#include "table/hand/Hand.h"

using pelnarpoker_hand::Hand;

namespace {
constexpr uint64_t kFirstUid = 900001;
constexpr uint64_t kFirstFacebookId = 2001;
constexpr int kFacebookFriends = 3; // of every player whose social network is a stand-in, too
constexpr int kTrials = 200;
constexpr float kShortestThought = 1, kLongestThought = 4; // seconds

struct Person {
    const char* Name;
    const char* Photo; // below the players' photos; without one he has the default picture
    const char* Memo = "";
};
constexpr Person kPeople[Bot::kCount] = {
    { "Amara", "portrait_amara.png", "Here for the rivers." },
    { "Teodor", "portrait_teodor.png", "Slow and steady." },
    { "Linnea", "portrait_linnea.png", "I only bluff on weekdays." },
    { "Desmond", "portrait_desmond.png", "Two pairs beat one umbrella." },
    { "Safiya", "portrait_safiya.png", "Be kind, raise big." },
    { "Marlow", "portrait_marlow.png", "" },
    { "Noor", "portrait_noor.png", "Tea first, then cards." },
    { "Casimir", "portrait_casimir.png", "Playing since the telegraph." },
    { "Juniper", "portrait_juniper.png", "Always up for one more hand." },
    { "Guest418", "" },
    { "RiverRita", "", "The last card is mine." },
    { "Old Tom", "" },
    { "Guest77", "" },
    { "Pocket Pia", "" },
    { "Ikaika", "", "Aloha!" },
    { "Guest2093", "" },
    { "Slow Joe", "", "Give me a minute." },
    { "Bettina", "" },
};
constexpr const char* kBestHands[] = { "Kh Kc Ks 9d 9h", "8c 8d 8h 8s Qd", "As Ad Ac 4h 4s", "Jd 9d 7d 4d 2d",
    "6h 7h 8h 9h Th", "9c Tc Jd Qh Ks" };
constexpr uint32_t kThings[] = { 101, 111, 121, 102, 122, 112, 103, 123, 131 }; // that they own, the higher their level

constexpr const char* kWinnersWords[] = { "Thanks!", "Finally!", "Lucky me.", "That was close!" };
constexpr const char* kOthersWords[] = { "Nice hand!", "Well played.", "Next time…", "Good luck!", "Wow!" };

// Goes to the next multiple even from an exact one: with a blind of 100, both 250 and 200 become
// 300.
uint64_t RoundToBlind(float chips, uint64_t bigBlind) { return (uint64_t(chips) / bigBlind + 1) * bigBlind; }
} // namespace

Bot::Bot()
    : _courage(_random.Range(0.f, 1.f))
{
}

uint64_t Bot::UidOf(int number) { return kFirstUid + uint64_t(number); }

PlayerAccount Bot::FirstAccount(int number)
{
    Random random { uint64_t(number) };
    const Person& person = kPeople[number];
    PlayerAccount account;
    // The draws run in this order from a generator made from the number, so an added or moved
    // Range call changes the values behind it. Photo may be empty but not null, as its first
    // character is read.
    account.Profile = { .PlayerUid = UidOf(number),
        .AccountName = person.Name,
        .Level = uint16_t(random.Range(3, 40)),
        .Exp = uint64_t(random.Range(0, 200)),
        .Bankroll = uint64_t(random.Range(50, 5000)) * 1000,
        .AvatarType = uint16_t(*person.Photo ? AvatarType::Custom : AvatarType::Default),
        .AvatarUrl = person.Photo,
        .Memo = person.Memo };
    // Level 10 gives 600 hands, and a draw of 15 then gives 90 wins and a WinRate of 15.0. Level
    // starts at 3, so hands is not 0 where it divides.
    const uint32_t hands = uint32_t(account.Profile.Level) * 60, wins = hands * uint32_t(random.Range(10, 25)) / 100;
    account.Stats = { .BestHand = kBestHands[number % int(std::size(kBestHands))],
        .MaxWonMoney = account.Profile.Bankroll / 8,
        .WinCnt = wins,
        .HandCnt = hands,
        .WinRate = std::round(float(wins) * 1000 / float(hands)) / 10 };
    for (int i = 0; i < account.Profile.Level / 4 && i < int(std::size(kThings)); ++i)
        account.Property.Add(kThings[i], int(std::size(kThings)));
    if (number < kFacebookFriends)
        account.FacebookId = std::to_string(kFirstFacebookId + uint64_t(number));
    return account;
}

// Plays the hand to its end many times, against unknown cards.
float Bot::ChanceToWin(const HoldemHand& hand, const HoldemHand::Player& me)
{
    // Before the flop most of those who are still in will fold.
    const auto inHand = std::count_if(
        hand.Players().begin(), hand.Players().end(), [](const auto& player) { return !player.HasFolded(); });
    const int rivals = hand.Street() == GameBettingRound::Preflop ? 2 : int(inHand) - 1;
    const uint64_t mine = Hand::Parse(me.Cards), board = Hand::Parse(hand.Board());

    float won = 0;
    for (int i = 0; i < kTrials; ++i) {
        uint64_t known = mine | board;
        // Tries random cards until enough new bits are set; a card that is known or already drawn
        // adds nothing. The drawn cards then join known, so that no card is dealt twice within a
        // trial.
        const auto draw = [&](int count) {
            uint64_t cards = 0;
            while (std::popcount(cards) < count)
                cards |= ~known & 1ull << _random.Range(0, 52);
            known |= cards;
            return cards;
        };
        const uint64_t shared = board | draw(5 - std::popcount(board));
        const uint32_t value = Hand::Evaluate(mine | shared);
        uint32_t best = 0;
        for (int rival = 0; rival < rivals; ++rival)
            best = std::max(best, Hand::Evaluate(draw(2) | shared));
        // A tie counts half, however many share it: 110 wins and 20 ties in 200 trials give 0.6.
        won += value > best ? 1 : value == best ? 0.5f : 0;
    }
    return won / kTrials;
}

Bot::Move Bot::Choose(const HoldemHand& hand)
{
    // Turn() is null once the street is over, so this may be called only while somebody has to
    // act.
    const HoldemHand::Player& me = *hand.Turn();
    uint64_t pot = hand.Pot();
    for (const HoldemHand::Player& player : hand.Players())
        pot += player.Bet;
    const uint64_t toCall = std::min(hand.ToCall(), me.Stack);
    // With 300 in the pot and 100 to call the price is 0.25, the chance at which a call breaks
    // even.
    const float price = float(toCall) / float(pot + toCall);
    const float chance = ChanceToWin(hand, me) + _random.Range(-0.04f, 0.04f);

    const auto raise = [&](float ofPot) {
        // With 300 in the pot, 100 to call, ofPot 0.5 and a blind of 100, half of 400 is rounded
        // to 300, so 400 are wanted.
        const uint64_t wanted = toCall + RoundToBlind(float(pot + toCall) * ofPot, hand.BigBlind());
        // The clamp needs its bounds in order, which holds because LeastRaise never exceeds
        // MostRaise. A raise of 80 percent of the stack or more becomes an all-in.
        const uint64_t chips = std::clamp(wanted, hand.LeastRaise(), hand.MostRaise());
        return chips * 10 < me.Stack * 8 ? Move { GameAction::Raise, chips } : Move { GameAction::Allin };
    };
    const bool canRaise = hand.MostRaise() > toCall;
    if (toCall == 0) {
        const bool isBluffing = _random.Range(0.f, 1.f) < 0.12f * _courage;
        return canRaise && (chance > 0.62f - 0.12f * _courage || isBluffing) ? raise(_random.Range(0.4f, 0.8f))
                                                                             : Move { GameAction::Check };
    }
    // Who bets much has something: the chance against any cards says too much then.
    const float doubt = 0.25f * std::min(1.f, float(toCall) / float(hand.BigBlind() * 20));
    // The doubt reaches its full 0.25 at a call of 20 big blinds; at 10 it takes 0.125 off the
    // chance.
    if (canRaise && chance - doubt > 0.66f - 0.1f * _courage)
        return raise(_random.Range(0.5f, 1.f));
    // Without courage the chance must beat the price by 0.1, with full courage by nothing: at
    // price 0.25 and courage 0.5 the bot calls above 0.30.
    return { chance - doubt > price + 0.1f - 0.1f * _courage ? GameAction::Call : GameAction::Fold };
}

// A raise takes longer to answer.
double Bot::ThinkingTime(const HoldemHand& hand)
{
    const bool isHard = hand.ToCall() > hand.BigBlind();
    return _random.Range(kShortestThought, isHard ? kLongestThought : (kShortestThought + kLongestThought) / 2);
}

std::string Bot::Comment(bool hasWon)
{
    // Speaks about once in 40 hands, as Range leaves out its upper end for whole numbers; the
    // array sizes below rely on that too.
    if (_random.Range(0, 40) > 0)
        return "";
    return hasWon ? kWinnersWords[_random.Range(0, int(std::size(kWinnersWords)))]
                  : kOthersWords[_random.Range(0, int(std::size(kOthersWords)))];
}
