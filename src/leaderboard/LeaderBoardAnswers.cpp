/*
 * Brings the server's four weekly ranking answers into one form and hands them to
 * LeaderBoardManager. Each handler names its board and passes a lambda that picks the figure to
 * show, and Take does the rest. A refused answer goes to OnRefused, any other to OnRecvBoard, and
 * either one ends the load of that board.
 */
#include "leaderboard/LeaderBoardAnswers.h"

#include "leaderboard/LeaderBoardManager.h"
#include "protocol/ResultCode.h"

using enum LeaderBoardManager::leaderBoarType;

template <class Message>
static void Take(LeaderBoardManager::leaderBoarType type, const char* name, const Message& message, auto valueOf)
{
    if (LogIfRefused(message.Result, name, Refusal::Numbered)) {
        LeaderBoardManager::Instance()->OnRefused(type);
        return;
    }
    // The messages have different user types, but Place is the same for all boards. Optional
    // fields are replaced here, so that the pages deal with plain values.
    std::vector<LeaderBoardManager::Place> places;
    for (const auto& user : message.UserInfoList) {
        places.push_back({ user.Rank, user.RankChange, user.UniqueID, user.AccountName.value_or(""),
            AvatarType(user.AvatarType), user.AvatarUrl.value_or(""), user.Level, valueOf(user) });
    }
    LeaderBoardManager::Instance()->OnRecvBoard(type, message.YearWeek.value_or(""), std::move(places));
}

void GamePacketDispatcher_Response::GetRankWeeklyHotPlayer(const Response::GetRankWeeklyHotPlayer& message)
{
    // There is no figure to pick here, so each place carries 0, which the popular page does not
    // draw.
    Take(type_popular, "GetRankWeeklyHotPlayer", message, [](const auto&) { return uint64_t(); });
}

void GamePacketDispatcher_Response::GetRankWeeklyWon(const Response::GetRankWeeklyWon& message)
{
    Take(type_handswon, "GetRankWeeklyWon", message, [](const auto& user) { return user.Won; });
}

void GamePacketDispatcher_Response::GetRankWeeklyMaxWonMoney(const Response::GetRankWeeklyMaxWonMoney& message)
{
    Take(type_biggestpot, "GetRankWeeklyMaxWonMoney", message, [](const auto& user) { return user.MaxWonMoney; });
}

void GamePacketDispatcher_Response::GetRankWeeklySumWonMoney(const Response::GetRankWeeklySumWonMoney& message)
{
    Take(type_mostchips, "GetRankWeeklySumWonMoney", message, [](const auto& user) { return user.SumWonMoney; });
}
