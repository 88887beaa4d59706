#include "standin/game/Features.h"

void AddFeatures(StandIn& servers)
{
    AddEvents(servers);
    AddFreeChips(servers);
    AddHandRanges(servers);
    AddLogins(servers);
    AddProfiles(servers);
    AddTables(servers);
}
