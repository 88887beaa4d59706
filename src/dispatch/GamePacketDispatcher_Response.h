/*
 * Declares the handlers for the server's answers, grouped by the source that holds their bodies.
 * They are static, so an answer carries all a handler learns of the request: JoinGame reads the
 * rule and the buy-in index back from the message to work out what a seat costs. The handlers
 * whose bodies turn message.Result into a ResultCode branch on it before using the rest.
 * HandleJoinGameError is the one member that takes no message; it is a helper that turns a code
 * into a text for the player.
 */
#pragma once
#include "protocol/ChatMessages.h"
#include "protocol/FriendMessages.h"
#include "protocol/HandRangeMessages.h"
#include "protocol/MailMessages.h"
#include "protocol/MiniGameMessages.h"
#include "protocol/ProfileMessages.h"
#include "protocol/RankingMessages.h"
#include "protocol/ResultCode.h"
#include "protocol/ServiceMessages.h"
#include "protocol/ShopMessages.h"
#include "protocol/TableListMessages.h"
#include "protocol/TableMessages.h"

// A declaration is enough for the reference Init takes, which keeps the dispatcher's header out of
// the handlers' sources.
class NetworkPacketDispatcherHandler;

// The game server's answers to what the client asked.
struct GamePacketDispatcher_Response {
    static void Init(NetworkPacketDispatcherHandler& dispatcher);

    // --- ResponseTable.cpp
    static void JoinGame(const Response::JoinGame& message);
    // A type of its own, so it is entered apart from JoinGame. The three ways of joining have
    // separate answers.
    static void JoinGameDirect(const Response::JoinGameDirect& message);
    static void JoinGameInObserver(const Response::JoinGameInObserver& message);
    static void BuyinGame(const Response::BuyinGame& message);
    static void RebuyinGame(const Response::RebuyinGame& message);
    // The notice about an exchange at the table is GameExchangeStackPlayer, and it goes to
    // Notify's GameExchangePlayer.
    static void ExchangeStack(const Response::ExchangeStack& message);
    // Answers the player's own request; the notice that a player leaves is GameLeavePlayer.
    static void LeaveGame(const Response::LeaveGame& message);
    static void StandUpGame(const Response::StandUpGame& message);
    static void CommandBetting(const Response::CommandBetting& message);
    static void SendChat(const Response::SendChat& message);
    static void UnlockUpdateUI(const Response::UnlockUpdateUI& message);
    static void HoldemTableSummaryList(const Response::HoldemTableSummaryList& message);
    // An answer with its own type; the notice HoldemTablePlayData goes to GameTablePlayData
    // instead.
    static void HoldemTablePlayInfo(const Response::HoldemTablePlayInfo& message);
    // Shows why the player can't sit down. Not for ShortMoney, which says how much is missing.
    static void HandleJoinGameError(ResultCode result);

    // --- ResponseShop.cpp
    static void CashProductInfoList(const Response::CashProductInfoList& message);
    static void PreparingPurchase(const Response::PreparingPurchase& message);
    static void CheckPurchaseReceipt(const Response::CheckPurchaseReceipt& message);
    static void ShopItemListInfo(const Response::ShopItemListInfo& message);
    // The groups and the items in them come in two separate answers.
    static void ShopItemSubGroupList(const Response::ShopItemSubGroupList& message);
    static void BuyTableItem(const Response::BuyTableItem& message);
    static void BuyPropertyItem(const Response::BuyPropertyItem& message);
    // Stands with the shop here, while GamePacketDispatcher.cpp enters it among the profile
    // answers.
    static void ResalePropertyItem(const Response::ResalePropertyItem& message);
    static void InventoryInfo(const Response::InventoryInfo& message);
    static void TakeDailyFreeChip(const Response::TakeDailyFreeChip& message);
    static void TakeAlmostLostFreeChip(const Response::TakeAlmostLostFreeChip& message);
    // The message is called CouponReward, without the Get of the handler.
    static void GetCouponReward(const Response::CouponReward& message);
    // Takes Response::ADInfo, so a search for LoadADInfo leads to the handler and not to the
    // message.
    static void LoadADInfo(const Response::ADInfo& message);

    // --- ResponseSocial.cpp
    static void FindFriend(const Response::FindFriend& message);
    static void DeleteFriend(const Response::DeleteFriend& message);
    static void FacebookFriendList(const Response::FacebookFriendList& message);
    static void AddInvitedFacebookFriend(const Response::AddInvitedFacebookFriend& message);
    static void SendFreeChip(const Response::SendFreeChip& message);
    static void SendInviteFriendMail(const Response::SendInviteFriendMail& message);
    // Answers the player's own reply to an invitation. News of somebody's reply is the notice
    // NewInviteFriendReplyMailInfo.
    static void ReplyInviteFriendMail(const Response::ReplyInviteFriendMail& message);
    static void LoadInviteFriendMail(const Response::LoadInviteFriendMail& message);
    static void LoadInviteFriendReplyMail(const Response::LoadInviteFriendReplyMail& message);
    static void LoadMessageMailUserList(const Response::LoadMessageMailUserList& message);
    static void LoadMessageMail(const Response::LoadMessageMail& message);
    static void SendMessageMail(const Response::SendMessageMail& message);
    static void DeleteMessageMail(const Response::DeleteMessageMail& message);
    static void LoadPostalMail(const Response::LoadPostalMail& message);
    static void ActionPostalMail(const Response::ActionPostalMail& message);

    // --- ResponseProfile.cpp
    static void UserProfile(const Response::UserProfile& message);
    // Notify has a message of the same name, handled by ChangeNameOther. Mixing up the namespaces
    // would pick the wrong message type.
    static void ChangeName(const Response::ChangeName& message);
    static void SaveProfilePhotoType(const Response::SaveProfilePhotoType& message);
    static void GetAchievementReward(const Response::GetAchievementReward& message);
    // This and the next one are entered with the social answers in GamePacketDispatcher.cpp.
    static void GetFacebookPagePostInfo(const Response::GetFacebookPagePostInfo& message);
    static void PostFacebookPagePostInfo(const Response::PostFacebookPagePostInfo& message);
    // The weekly rankings have one answer type each, so a further ranking needs a message, a
    // handler and an entry of its own.
    static void GetRankWeeklyWon(const Response::GetRankWeeklyWon& message);
    static void GetRankWeeklyMaxWonMoney(const Response::GetRankWeeklyMaxWonMoney& message);
    static void GetRankWeeklySumWonMoney(const Response::GetRankWeeklySumWonMoney& message);
    static void GetRankWeeklyHotPlayer(const Response::GetRankWeeklyHotPlayer& message);

    // --- ResponseGames.cpp
    static void LoadHandRange(const Response::LoadHandRange& message);
    // Reports the outcome to the player in a pop-up whether or not the range was saved, whereas
    // LoadHandRange shows him no message and only passes on the ranges or writes to the log.
    static void SaveHandRange(const Response::SaveHandRange& message);
    static void PlaySlotMachine(const Response::PlaySlotMachine& message);
    static void EndSlotMachine(const Response::EndSlotMachine& message);
};
