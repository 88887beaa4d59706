#pragma once
#include "protocol/RankingMessages.h"

// What the game server says of the boards.

namespace GamePacketDispatcher_Response {
void GetRankWeeklyHotPlayer(const Response::GetRankWeeklyHotPlayer& message);
void GetRankWeeklyWon(const Response::GetRankWeeklyWon& message);
void GetRankWeeklyMaxWonMoney(const Response::GetRankWeeklyMaxWonMoney& message);
void GetRankWeeklySumWonMoney(const Response::GetRankWeeklySumWonMoney& message);
} // namespace GamePacketDispatcher_Response
