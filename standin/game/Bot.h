#pragma once
#include "engine/basics/Random.h"
#include "standin/game/HoldemHand.h"
#include "standin/game/PlayerAccount.h"

// One of the regulars, who play where players are alone: by the strength of their cards, the price of a call, and their
// temper. They are the same people at every run.
class Bot {
public:
    struct Move {
        GameAction Action = GameAction::Fold;
        uint64_t Chips = 0;
    };

    static constexpr int kCount = 18;
    // By his number, from 0 on.
    explicit Bot(int number);
    // What others may know of him; none for anybody else's user id.
    static std::optional<PlayerAccount> FindAccount(uint64_t uid);

    const PlayerAccount& Account() const { return _account; }

    // In his turn.
    Move Choose(const HoldemHand& hand);
    double ThinkingTime(const HoldemHand& hand); // seconds
    // What he says after a hand; mostly nothing.
    std::string Comment(bool hasWon);

private:
    float ChanceToWin(const HoldemHand& hand, const HoldemHand::Player& me);

    PlayerAccount _account;
    Random _random;
    float _courage; // 0 to 1
};
