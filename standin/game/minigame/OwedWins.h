#pragma once
#include "standin/game/minigame/GamesAccount.h"

class StandIn;

// Pays what is won at one of the mini-games, once each: when the player has seen it, after some seconds without a word
// from him, or at the next start.
class OwedWins {
public:
    OwedWins(StandIn& servers, OwedWin GamesAccount::*game);

    void Owe(uint64_t uid, uint64_t chips, double seconds);
    // What is still owed; 0 is nothing.
    uint64_t Pay(uint64_t uid);

private:
    StandIn& _servers;
    OwedWin GamesAccount::*_game;
};
