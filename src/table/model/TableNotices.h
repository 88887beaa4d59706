/*
 * Declares a free function for each kind of notice, so that a decoded message can be handed over
 * by an ordinary call. Each takes its message by const reference and returns nothing: the caller
 * learns of no failure through a result, and a handler has to copy what it wants to keep after the
 * call.
 */
#pragma once
#include "protocol/ChatMessages.h"
#include "protocol/ProfileMessages.h"
#include "protocol/ShopMessages.h"
#include "protocol/TableMessages.h"
#include "protocol/TableNotifications.h"

// What the game server tells of the tables.

namespace GamePacketDispatcher_Notify {
// The Notify:: can't be dropped: once this function is declared, a plain JoinTable inside the
// namespace names the function and not the message type.
void JoinTable(const Notify::JoinTable& message);
void GameJoinPlayer(const Notify::GameJoinPlayer& message);
void GameLeavePlayer(const Notify::GameLeavePlayer& message);
void GameStandUpPlayer(const Notify::GameStandUpPlayer& message);
void NeedRebuyin(const Notify::NeedRebuyin& message);
// Function and message differ in name here, as in the next line, so a search for one misses the
// other.
void GameExchangePlayer(const Notify::GameExchangeStackPlayer& message);
void GameTablePlayData(const Notify::HoldemTablePlayData& message);
void GameSyncMoney(const Notify::GameSyncMoney& message);
void GameChangePlayerState(const Notify::GameChangePlayerState& message);
void GameChangeRoundState(const Notify::GameChangeRoundState& message);
void GameChangeTablePosition(const Notify::GameChangeTablePosition& message);
void GameChangeTableBlindMoney(const Notify::GameChangeTableBlindMoney& message);
void GameStartBettingPlayer(const Notify::GameStartBettingPlayer& message);
void GameFinishBettingPlayer(const Notify::GameFinishBettingPlayer& message);
void GameCloseBettingRound(const Notify::GameCloseBettingRound& message);
void GamePlayerPocketCard(const Notify::GamePlayerPocketCard& message);
void GameCommunityCard(const Notify::GameCommunityCard& message);
void GameRoundResult(const Notify::GameRoundResult& message);
void BuyTableItemInfo(const Notify::BuyTableItemInfo& message);
void GiftTableItemByDealer(const Notify::GiftTableItemByDealer& message);
void TableItemInfo(const Notify::TableItemInfo& message);
void ChangeLevel(const Notify::ChangeLevel& message);
void ChatMessage(const Notify::ChatMessage& message);
void RewardTournamentPrize(const Notify::RewardTournamentPrize& message);
} // namespace GamePacketDispatcher_Notify
