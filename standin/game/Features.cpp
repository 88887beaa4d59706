/*
 * Hands the servers to one function per feature, which adds its handlers; AddPurchases isn't among
 * them, as it needs a ShopStock too.
 */
#include "standin/game/Features.h"

void AddFeatures(StandIn& servers)
{
    AddAchievements(servers);
    AddBoards(servers);
    AddDoOverAgain(servers);
    AddEvents(servers);
    AddFreeChips(servers);
    AddFriends(servers);
    AddHandRanges(servers);
    AddLogins(servers);
    AddMail(servers);
    AddPagePosts(servers);
    AddProfiles(servers);
    AddShop(servers);
    AddSlotMachine(servers);
    AddTables(servers);
    AddValentinesDay(servers);
    AddVideoPoker(servers);
}
