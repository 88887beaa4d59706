#pragma once
#include "engine/basics/Random.h"
#include "standin/game/table/HoldemHand.h"

struct PlayerAccount;

// The mind of one of the regulars, who play where players are alone: by the strength of their cards, the price of a
// call, and their temper.
class Bot {
public:
    struct Move {
        GameAction Action = GameAction::Fold;
        uint64_t Chips = 0;
    };

    static constexpr int kCount = 18;
    // By his number, from 0 on.
    static uint64_t UidOf(int number);
    // Of the servers' first run: from then on the account book has him.
    static PlayerAccount FirstAccount(int number);

    Bot();

    // In his turn.
    Move Choose(const HoldemHand& hand);
    double ThinkingTime(const HoldemHand& hand); // seconds
    // What he says after a hand; mostly nothing.
    std::string Comment(bool hasWon);

private:
    float ChanceToWin(const HoldemHand& hand, const HoldemHand::Player& me);

    Random _random;
    float _courage; // 0 to 1
};
