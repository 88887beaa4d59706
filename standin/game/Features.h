#pragma once
#include <memory>

class Player;
struct PlayerAccount;
struct ShopStock;
class StandIn;

// What the servers can do, by the alphabet: each feature has a file with its handlers, and a line in AddFeatures.
void AddAchievements(StandIn& servers);
void AddBoards(StandIn& servers);
void AddDoOverAgain(StandIn& servers);
void AddEvents(StandIn& servers);
void AddFreeChips(StandIn& servers);
void AddFriends(StandIn& servers);
void AddHandRanges(StandIn& servers);
void AddLogins(StandIn& servers);
void AddMail(StandIn& servers);
void AddPagePosts(StandIn& servers);
void AddProfiles(StandIn& servers);
void AddShop(StandIn& servers);
void AddSlotMachine(StandIn& servers);
void AddTables(StandIn& servers);
void AddValentinesDay(StandIn& servers);
void AddVideoPoker(StandIn& servers);

void AddFeatures(StandIn& servers);
// After each hand that he played.
void GivePlayBonus(StandIn& servers, Player& player, bool hasWon);
void GiveChocolates(StandIn& servers, Player& player, bool hasWon);
// For the leaderboards: a hand with so many chips, and whatever a player gives to another one.
void CountWin(PlayerAccount& account, uint64_t chips);
void CountPresent(StandIn& servers, Player& giver, uint64_t receiver);
// A part of the shop: packs of chips, for money.
void AddPurchases(StandIn& servers, const std::shared_ptr<const ShopStock>& stock);
