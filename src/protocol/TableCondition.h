#pragma once
#include <string>

#include "protocol/GameTypes.h"

// Names a kind of table: game, rule, speed, seats and buy-in level.
class TableCondition {
public:
    struct Compare {
        Poker Game;
        GameRule Rule;
        GameSpeed Speed;
        GamePlayers Players;
        int32_t BuyinIdx;

        // Max in the other's speed or players matches any; Max here matches only Max. So the filter is the argument.
        bool Equals(const Compare& other) const;
    };

    TableCondition(Poker type, GameRule rule, GameSpeed speed, GamePlayers players, int32_t buyinIdx)
        : Value { type, rule, speed, players, buyinIdx }
    {
    }

    Poker Game() const { return Value.Game; }
    GameRule Rule() const { return Value.Rule; }
    GameSpeed Speed() const { return Value.Speed; }
    GamePlayers Players() const { return Value.Players; }
    int32_t BuyinIdx() const { return Value.BuyinIdx; }

    // Different conditions may share a hash.
    int32_t GetHashCode() const;
    // "Holdem,RingGame,Normal,Nine,3"
    std::string ToString() const;

    Compare Value;
};
