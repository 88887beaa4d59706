/*
 * Keeps the four weekly boards and decides when to ask for them again. The requests go out
 * together from sendLeaderBoardPacket, while the answers come in singly through OnRecvBoard or
 * OnRefused, each ending the load of its own board. An answer is stored only if its week is the
 * client's current one, and onUpdateBoard is raised only if something has changed. Init must have
 * run before a change of scene can cause a refresh.
 */
#include "leaderboard/LeaderBoardManager.h"

#include "base/scene/SceneManager.h"
#include "client/GameClient.h"
#include "engine/basics/Numbers.h"
#include "engine/core/Clock.h"
#include "engine/time/WallClock.h"
#include "protocol/BoardWeek.h"
#include "protocol/RankingMessages.h"

static constexpr double kRequestSeconds = 10; // from one to the next

void LeaderBoardManager::Init() { SceneManager::Instance()->onBeginScene.Add(this, &LeaderBoardManager::OnBeginScene); }

std::vector<LeaderBoardManager::LeaderBoardInfo> LeaderBoardManager::GetLeaderBoardInfo(uint64_t uniqueID) const
{
    std::vector<LeaderBoardInfo> info;
    for (size_t i = 0; i < _boards.size(); ++i) {
        const auto& places = _boards[i].Places;
        const auto found = std::find_if(
            places.begin(), places.end(), [uniqueID](const Place& place) { return place.UniqueID == uniqueID; });
        // Types start at 1, as type_none is 0, so index 0 becomes type_popular. A rank of 0 counts
        // as not being on the board.
        if (found != places.end() && found->Rank != 0)
            info.push_back({ leaderBoarType(i + 1), found->Rank });
    }
    return info;
}

bool LeaderBoardManager::IsLeaderBoardData() const
{
    const int week = BoardWeek(WallClock::UtcNow());
    return std::all_of(_boards.begin(), _boards.end(), [week](const Board& board) { return board.Week == week; });
}

void LeaderBoardManager::OnBeginScene(SceneType scene, SceneType)
{
    if (scene == SceneType::MainMenu || scene == SceneType::HoldemGame)
        Refresh();
}

void LeaderBoardManager::sendLeaderBoardPacket()
{
    const double now = Clock::RealTime();
    if (now < _nextRequest)
        return;
    // Set when asking, not when answered, so a refusal does not lead to a new request at once:
    // after a call at 100, those before 110 return without sending.
    _nextRequest = now + kRequestSeconds;
    for (Board& board : _boards)
        board.Load.Ask();
    GameClient* const client = GameClient::Instance();
    client->SendPacket(Request::GetRankWeeklyHotPlayer());
    client->SendPacket(Request::GetRankWeeklyWon());
    client->SendPacket(Request::GetRankWeeklyMaxWonMoney());
    client->SendPacket(Request::GetRankWeeklySumWonMoney());
}

// A board of another week than the client's is of no use: it is asked for again.
void LeaderBoardManager::OnRecvBoard(leaderBoarType type, const std::string& yearWeek, std::vector<Place> places)
{
    Board& board = _boards[size_t(type) - 1];
    // A week that cannot be parsed counts as the one the board already has, so such an answer is
    // taken only while that board is current.
    const int week = ParseNumber<int32_t>(yearWeek).value_or(board.Week);
    board.Load.End(week == BoardWeek(WallClock::UtcNow())); // or the device's clock is wrong
    if (board.Load.HasFailed())
        return;
    // Compared before the move empties the argument. The same places in a new week count as a
    // change too.
    const bool hasChanged = board.Week != week || board.Places != places;
    board.Week = week;
    board.Places = std::move(places);
    if (hasChanged)
        onUpdateBoard(type);
}
