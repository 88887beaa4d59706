#pragma once

class HoldemHand;
class Player;
struct GameLevels;

// Counts a hand that the player has played to his statistics and experience, and tells him. True when he has reached a
// level.
bool CountHand(Player& player, const HoldemHand& hand, int seat, const GameLevels& levels);
