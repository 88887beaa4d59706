#pragma once

class HoldemHand;
class Player;
struct PlayerAccount;
struct GameLevels;

// Counts a hand that the player has played to his statistics and experience, and tells him. True when he has reached a
// level.
bool CountHand(Player& player, const HoldemHand& hand, int seat, const GameLevels& levels);
// A bot's, to his statistics and the leaderboards alone.
void CountBotsHand(PlayerAccount& bot, const HoldemHand& hand, int seat);
