#pragma once
#include "protocol/ChatMessages.h"
#include "protocol/ResultCode.h"
#include "protocol/TableMessages.h"

// What the game server answers at tables and on the way there.

namespace GamePacketDispatcher_Response {
// Shows why the player can't sit down. Not for ShortMoney, which says how much is missing.
void HandleJoinGameError(ResultCode result);
void JoinGame(const Response::JoinGame& message);
void JoinGameDirect(const Response::JoinGameDirect& message);
void JoinGameInObserver(const Response::JoinGameInObserver& message);
void RebuyinGame(const Response::RebuyinGame& message);
void BuyinGame(const Response::BuyinGame& message);
void ExchangeStack(const Response::ExchangeStack& message);
void LeaveGame(const Response::LeaveGame& message);
void StandUpGame(const Response::StandUpGame& message);
void CommandBetting(const Response::CommandBetting& message);
void SendChat(const Response::SendChat& message);
void UnlockUpdateUI(const Response::UnlockUpdateUI& message);
} // namespace GamePacketDispatcher_Response
