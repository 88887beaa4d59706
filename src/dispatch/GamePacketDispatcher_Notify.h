/*
 * Declares the handlers for messages the server sends on its own account, grouped by the source
 * that holds their bodies. They are static and return nothing, so a dispatcher can call them with
 * the decoded message and no object. A handler therefore reaches the rest of the client through
 * shared instances, as MailBoxInfo does with MailBoxManager. The parameter type, not the
 * function's name, says which message is meant, and several of the two differ.
 */
#pragma once
#include "net/NetCommand.h"
#include "protocol/ChatMessages.h"
#include "protocol/FriendMessages.h"
#include "protocol/MailMessages.h"
#include "protocol/MiniGameMessages.h"
#include "protocol/ProfileMessages.h"
#include "protocol/RankingMessages.h"
#include "protocol/ServiceMessages.h"
#include "protocol/ShopMessages.h"
#include "protocol/TableMessages.h"
#include "protocol/TableNotifications.h"

// A declaration is enough, since the class is used here by reference only.
class NetworkPacketDispatcherHandler;

// What the game server tells unasked.
struct GamePacketDispatcher_Notify {
    static void Init(NetworkPacketDispatcherHandler& dispatcher);

    // --- NotifyPlayer.cpp
    static void Echo(const Kuv::Net::NetCommand& command);
    // The message is called UserChangeBankroll; search for that name to find its fields.
    static void UserChangeMoney(const Notify::UserChangeBankroll& message);
    static void UserChangeLevelExp(const Notify::UserChangeLevelExp& message);
    // Takes the bare command, as Echo does, so it is entered under its command number and has to
    // get at the contents itself.
    static void HoldemPlayStats(const Kuv::Net::NetCommand& command);
    // Response has a ChangeName message too, which goes to the ChangeName handler there. The
    // suffix and the namespace keep the two apart.
    static void ChangeNameOther(const Notify::ChangeName& message);
    static void UserLevelUpReward(const Notify::UserLevelUpReward& message);
    static void AchievementList(const Notify::AchievementList& message);
    static void ChangeAchievement(const Notify::ChangeAchievement& message);
    static void SlotMachineInfo(const Notify::SlotMachineInfo& message);
    // Takes Notify::Notification, while the pop-up with an image has a message type of its own
    // below.
    static void NotificationInfo(const Notify::Notification& message);
    static void NotificationImgPopup(const Notify::NotificationImgPopup& message);
    static void InventoryItemInfo(const Notify::InventoryItemInfo& message);

    // --- NotifySocial.cpp
    static void FriendListInfo(const Notify::FriendListInfo& message);
    static void FriendState(const Notify::FriendState& message);
    static void AddFriend(const Notify::AddFriend& message);
    static void MailBoxInfo(const Notify::MailBoxInfo& message);
    // The news of an invitation and the news of a reply to one are separate types, so each needs
    // its own entry.
    static void NewInviteFriendMailInfo(const Notify::NewInviteFriendMailInfo& message);
    static void NewInviteFriendReplyMailInfo(const Notify::NewInviteFriendReplyMailInfo& message);
    static void NewMessageMailInfo(const Notify::NewMessageMailInfo& message);
    static void NewPostalMailInfo(const Notify::NewPostalMailInfo& message);

    // --- NotifyTable.cpp
    static void JoinTable(const Notify::JoinTable& message);
    static void GameJoinPlayer(const Notify::GameJoinPlayer& message);
    static void GameLeavePlayer(const Notify::GameLeavePlayer& message);
    static void GameStandUpPlayer(const Notify::GameStandUpPlayer& message);
    static void NeedRebuyin(const Notify::NeedRebuyin& message);
    // Takes GameExchangeStackPlayer. The answer to the player's own request is
    // Response::ExchangeStack.
    static void GameExchangePlayer(const Notify::GameExchangeStackPlayer& message);
    // Takes HoldemTablePlayData, not to be confused with the answer HoldemTablePlayInfo.
    static void GameTablePlayData(const Notify::HoldemTablePlayData& message);
    static void GameSyncMoney(const Notify::GameSyncMoney& message);
    static void GameChangePlayerState(const Notify::GameChangePlayerState& message);
    static void GameChangeRoundState(const Notify::GameChangeRoundState& message);
    static void GameChangeTablePosition(const Notify::GameChangeTablePosition& message);
    static void GameChangeTableBlindMoney(const Notify::GameChangeTableBlindMoney& message);
    static void GameStartBettingPlayer(const Notify::GameStartBettingPlayer& message);
    static void GameFinishBettingPlayer(const Notify::GameFinishBettingPlayer& message);
    static void GameCloseBettingRound(const Notify::GameCloseBettingRound& message);
    static void GamePlayerPocketCard(const Notify::GamePlayerPocketCard& message);
    static void GameCommunityCard(const Notify::GameCommunityCard& message);
    static void GameRoundResult(const Notify::GameRoundResult& message);
    static void BuyTableItemInfo(const Notify::BuyTableItemInfo& message);
    static void TableItemInfo(const Notify::TableItemInfo& message);
    // A chat message from the server; the answer to a request to send one goes to Response's
    // SendChat.
    static void ChatMessage(const Notify::ChatMessage& message);
    static void RewardTournamentPrize(const Notify::RewardTournamentPrize& message);
    static void ChangeLevel(const Notify::ChangeLevel& message);
    static void GiftTableItemByDealer(const Notify::GiftTableItemByDealer& message);
};
