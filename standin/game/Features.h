#pragma once

class Player;
class StandIn;

// What the servers can do: each feature has a file with its handlers.
void AddLogins(StandIn& servers);
void AddProfiles(StandIn& servers);
void AddFreeChips(StandIn& servers);
void AddTables(StandIn& servers);
void AddHandRanges(StandIn& servers);
void AddEvents(StandIn& servers);
// After each hand that he played.
void GivePlayBonus(StandIn& servers, Player& player, bool hasWon);
