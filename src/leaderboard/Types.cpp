/*
 * Registers the popup, its four concrete pages and the player's component; the shared bases
 * LeaderBoardPage and LeaderBoardList are not registered themselves.
 */
#include "leaderboard/Types.h"

#include "engine/core/ComponentType.h"
#include "leaderboard/LeaderBoardPage.h"
#include "leaderboard/LeaderBoardUser.h"
#include "leaderboard/leaderBoardPopup.h"

void RegisterLeaderBoards(Types& types)
{
    types.Add<leaderBoardPopup>();
    types.Add<PopularPlayerLeaderBoard>();
    types.Add<handsWonLeaderBoard>();
    types.Add<biggestPotLeaderBoard>();
    types.Add<mostChipsLeaderBoard>();
    types.Add<LeaderBoardUser>();
}
