#pragma once

class StandIn;

// What the servers can do: each feature has a file with its handlers.
void AddLogins(StandIn& servers);
void AddProfiles(StandIn& servers);
void AddFreeChips(StandIn& servers);
void AddTables(StandIn& servers);
void AddHandRanges(StandIn& servers);
