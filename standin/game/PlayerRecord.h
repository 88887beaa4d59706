#pragma once

class HoldemHand;
class Player;
struct PlayerAccount;
struct GameLevels;

// Counts a hand that the player has played to his statistics and experience, and tells him. True when he has reached a
// level.
void CountBotsHand(PlayerAccount& bot, const HoldemHand& hand, int seat); // his statistics and the boards alone
bool CountHand(Player& player, const HoldemHand& hand, int seat, const GameLevels& levels);
