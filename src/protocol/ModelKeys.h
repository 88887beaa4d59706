/*
 * Gives each type in a fixed list a number at compile time and turns a number back into its type.
 * The position in ModelTypes, counted from 0, is the key: KeyOf searches the list on behalf of
 * kModelKey, and TypeOf picks from it on behalf of ModelType. Both use nothing but the list's
 * template arguments, so no message is constructed and no search is left for run time. Putting a
 * type in the middle, or taking one out, shifts the number of every type behind it.
 */
#pragma once
#include <algorithm>

#include "protocol/Messages.h"

// The protocol's types by their numbers: records and messages by family and name, then what only occurs within them.
// Nothing on the wire carries the numbers. New types come last.
using ModelTypes = MessageList<Struct::AchievementData, Struct::BetMoneyInfo, Struct::CashProductInfo,
    Struct::FacebookFriendInfo, Struct::FacebookPostInfo, Struct::FindFriendInfo, Struct::FriendInfo,
    Struct::GameServerInfo, Struct::HoldemPlayStatsBase, Struct::InviteFriendMailInfo,
    Struct::InviteFriendReplyMailInfo, Struct::ItemInfo, Struct::MessageMailAllInfo, Struct::MessageMailInfo,
    Struct::MessageMailUserInfo, Struct::PlayerData, Struct::PlayerMoney, Struct::PocketCardData,
    Struct::PostalMailInfo, Struct::ProductOrderIndexInfo, Struct::RankHotPlayerUserInfo,
    Struct::RankMaxWonMoneyUserInfo, Struct::RankSumWonMoneyUserInfo, Struct::RankWonUserInfo,
    Struct::TableBlindMoneyData, Struct::TableConditionData, Struct::TablePositionData, Struct::TableSummary,
    Struct::UserData, Notify::DoOverAgainTimesUp, Notify::EndEvent, Notify::EventList,
    Notify::EventTimeWinLoseBonusAddReward, Notify::EventValentinesDayAdd, Notify::StartEvent,
    Request::CheckDailyLoginEvent, Request::CheckDailyLoginInARowEvent, Request::DoOverAgainGetReward,
    Request::DoOverAgainGetState, Request::DoOverAgainSetType, Request::EventFirstPurchaseBonusInfo,
    Request::EventTimeWinLoseBonusGetReward, Request::EventTimeWinLoseBonusInfo, Request::EventValentinesDayInfo,
    Request::EventValentinesDayUse, Response::CheckDailyLoginEvent, Response::CheckDailyLoginInARowEvent,
    Response::DoOverAgainGetReward, Response::DoOverAgainGetState, Response::DoOverAgainSetType,
    Response::EventFirstPurchaseBonusInfo, Response::EventTimeWinLoseBonusGetReward,
    Response::EventTimeWinLoseBonusInfo, Response::EventValentinesDayInfo, Response::EventValentinesDayUse,
    Notify::GameChangePlayerState, Notify::GameChangeRoundState, Notify::GameChangeTableBlindMoney,
    Notify::GameChangeTablePosition, Notify::GameCloseBettingRound, Notify::GameCommunityCard,
    Notify::GameExchangeStackPlayer, Notify::GameFinishBettingPlayer, Notify::GameJoinPlayer, Notify::GameLeavePlayer,
    Notify::GamePlayerPocketCard, Notify::GameRoundResult, Notify::GameStandUpPlayer, Notify::GameStartBettingPlayer,
    Notify::GameSyncMoney, Notify::PlayerStateData, Notify::RoundResultData, Request::CreateAccount,
    Request::CreatePelnarAccount, Request::LinkPelnar, Request::LinkFacebook, Request::LoginAccount,
    Request::LoginPelnar, Request::LoginFacebook, Request::ServerInfo, Response::CreateAccount,
    Response::CreatePelnarAccount, Response::LinkAccount, Response::LoginAccount, Response::ServerInfo,
    Request::GameServerList, Response::GameServerList, Notify::AchievementList, Notify::AddFriend,
    Notify::BuyTableItemInfo, Notify::ChangeAchievement, Notify::ChangeLevel, Notify::ChangeName, Notify::ChatMessage,
    Notify::FriendListInfo, Notify::FriendState, Notify::GiftTableItemByDealer, Notify::HoldemPlayStats,
    Notify::HoldemPlayTableList, Notify::HoldemTablePlayData, Notify::InventoryItemInfo,
    Notify::InviteFriendMailCountInfo, Notify::JoinTable, Notify::MailBoxInfo, Notify::NeedRebuyin,
    Notify::NewInviteFriendMailInfo, Notify::NewInviteFriendReplyMailInfo, Notify::NewMessageMailInfo,
    Notify::NewPostalMailInfo, Notify::Notification, Notify::NotificationImgPopup, Notify::RewardTournamentPrize,
    Notify::SlotMachineInfo, Notify::TableItemInfo, Notify::UserChangeBankroll, Notify::UserChangeLevelExp,
    Notify::UserLevelUpReward, Request::ActionPostalMail, Request::AddInvitedFacebookFriend, Request::ADInfo,
    Request::BuyinGame, Request::BuyPropertyItem, Request::BuyTableItem, Request::CashProductInfoList,
    Request::ChangeChannel, Request::ChangeChannelToFriend, Request::ChangeName, Request::CheckPurchaseReceipt,
    Request::CheckPurchaseReceiptApple, Request::CheckPurchaseReceiptDevTest, Request::CheckPurchaseReceiptGoogle,
    Request::CommandBetting, Request::CouponReward, Request::DealJacksOrBetter, Request::DeepLink,
    Request::DeleteFriend, Request::DeleteMessageMail, Request::DeviceInfo, Request::DrawJacksOrBetter, Request::Echo,
    Request::EndSlotMachine, Request::ExchangeStack, Request::FacebookFriendList, Request::FindFriend,
    Request::GetAchievementReward, Request::GetFacebookPagePostInfo, Request::GetRankWeeklyHotPlayer,
    Request::GetRankWeeklyMaxWonMoney, Request::GetRankWeeklySumWonMoney, Request::GetRankWeeklyWon, Request::GMCommand,
    Request::HoldemPlayStats, Request::HoldemTablePlayInfo, Request::HoldemTableSummaryList, Request::InventoryInfo,
    Request::JoinGame, Request::JoinGameDirect, Request::JoinGameInObserver, Request::LeaveGame, Request::LoadHandRange,
    Request::LoadInviteFriendMail, Request::LoadInviteFriendReplyMail, Request::LoadJacksOrBetter,
    Request::LoadMessageMail, Request::LoadMessageMailUserList, Request::LoadPostalMail,
    Request::PlayDoubleUpJacksOrBetter, Request::PlaySlotMachine, Request::PostFacebookPagePostInfo,
    Request::PreparingPurchase, Request::RebuyinGame, Request::RegisterPushNotificationKey,
    Request::ReplyInviteFriendMail, Request::Report, Request::ResalePropertyItem, Request::SaveHandRange,
    Request::SaveProfileMemo, Request::SaveProfilePhotoType, Request::SelectDoubleUpJacksOrBetter, Request::SendChat,
    Request::SendChipMail, Request::SendFreeChip, Request::SendInviteFriendMail, Request::SendMessageMail,
    Request::ShopItemListInfo, Request::ShopItemSubGroupList, Request::StandUpGame, Request::TakeAlmostLostFreeChip,
    Request::TakeDailyFreeChip, Request::UnlockUpdateUI, Request::UserProfile, Response::ActionPostalMail,
    Response::AddInvitedFacebookFriend, Response::ADInfo, Response::BuyinGame, Response::BuyPropertyItem,
    Response::BuyTableItem, Response::CashProductInfoList, Response::ChangeChannel, Response::ChangeChannelToFriend,
    Response::ChangeName, Response::CheckPurchaseReceipt, Response::CommandBetting, Response::CouponReward,
    Response::DealJacksOrBetter, Response::DeleteFriend, Response::DeleteMessageMail, Response::DrawJacksOrBetter,
    Response::Echo, Response::EndSlotMachine, Response::ExchangeStack, Response::FacebookFriendList,
    Response::FindFriend, Response::GetAchievementReward, Response::GetFacebookPagePostInfo,
    Response::GetRankWeeklyHotPlayer, Response::GetRankWeeklyMaxWonMoney, Response::GetRankWeeklySumWonMoney,
    Response::GetRankWeeklyWon, Response::HoldemPlayStats, Response::HoldemTablePlayInfo,
    Response::HoldemTableSummaryList, Response::InventoryInfo, Response::JoinGame, Response::JoinGameDirect,
    Response::JoinGameInObserver, Response::LeaveGame, Response::LoadHandRange, Response::LoadInviteFriendMail,
    Response::LoadInviteFriendReplyMail, Response::LoadJacksOrBetter, Response::LoadMessageMail,
    Response::LoadMessageMailUserList, Response::LoadPostalMail, Response::LoginHoldemGame,
    Response::PlayDoubleUpJacksOrBetter, Response::PlaySlotMachine, Response::PostFacebookPagePostInfo,
    Response::PreparingPurchase, Response::RebuyinGame, Response::ReplyInviteFriendMail, Response::ResalePropertyItem,
    Response::SaveHandRange, Response::SaveProfileMemo, Response::SaveProfilePhotoType,
    Response::SelectDoubleUpJacksOrBetter, Response::SendChat, Response::SendChipMail, Response::SendFreeChip,
    Response::SendInviteFriendMail, Response::SendMessageMail, Response::ShopItemListInfo,
    Response::ShopItemSubGroupList, Response::StandUpGame, Response::TakeAlmostLostFreeChip,
    Response::TakeDailyFreeChip, Response::UnlockUpdateUI, Response::UserProfile, Qsx::ChangeSkin::Request,
    Qsx::ChangeSkin::Response, Qsx::GameAction::Notify, Qsx::GameAction::Request, Qsx::GameAction::Response,
    Qsx::GameActionSync::Request, Qsx::GameActionSync::Response, Qsx::GameActionSync::SyncData,
    Qsx::RegisterPushNotificationKey::Command, Qsx::SetPushAlarm::Request, Qsx::SetPushAlarm::Response,
    Qsx::TakePoint::Request, Qsx::TakePoint::Response, Request::DoOverAgainSetType::Types,
    Response::DoOverAgainGetState::States, Struct::Entry<uint64_t>, PushNotiType, Struct::Entry<Struct::Text>,
    Qsx::ChangeSkin::Response::EnumResult, Qsx::GameAction::Response::EnumResult,
    Qsx::GameActionSync::Response::EnumResult, Qsx::SetPushAlarm::Response::EnumResult,
    Qsx::TakePoint::Response::EnumResult>;

namespace ModelKeyDetail {
// T is named by the caller, while All is deduced from the list passed in, whose value is otherwise
// unused. Being consteval, it can't be called at run time. Types have to match exactly: a const
// type or a reference to a listed one gives -1. That result is no error in itself, so whoever uses
// the key as an index has to rule it out first. Struct::AchievementData gets 0,
// Struct::BetMoneyInfo gets 1.
template <class T, class... All> consteval int KeyOf(MessageList<All...>)
{
    // Expands to one flag for each listed type, in list order: looking for B among A, B and C
    // gives false, true, false. The array takes its size from the expansion, so adding a type
    // needs no count to be kept in step. The list mustn't be empty, since an array can't have zero
    // elements.
    const bool isIt[] { std::is_same_v<T, All>... };
    // Stops at the first match. A type listed twice would get the lower number from both places,
    // while ModelType would still answer to the higher one too, so the way from number to type and
    // back would no longer agree. Two aliases of one type count as such a repetition. The call
    // works in a constant expression because std::find is constexpr from C++20 on.
    const auto found = std::find(std::begin(isIt), std::end(isIt), true);
    // The distance from the array's start is the position, 1 in the example of A, B and C. The end
    // has to be tested first: otherwise an unlisted type would get the length of the list, which
    // is the very number that the next type added would receive.
    return found == std::end(isIt) ? -1 : int(found - isIt);
}
// Declared without a body on purpose of its use: it is named only inside decltype, which looks at
// the return type and never calls it. A call that is evaluated would fail to link. The tuple
// serves merely to pick the element at Key, and neither it nor the element is ever made, so listed
// types need no default constructor for this.
template <int Key, class... All> std::tuple_element_t<Key, std::tuple<All...>> TypeOf(MessageList<All...>);
} // namespace ModelKeyDetail

// From 0 on; -1 for a type that is not listed.
template <class T> inline constexpr int kModelKey = ModelKeyDetail::KeyOf<T>(ModelTypes());
// The reverse of kModelKey: ModelType<1> is Struct::BetMoneyInfo, and for a type listed once
// ModelType<kModelKey<T>> is T again. A key of -1, or one past the end of the list, doesn't
// compile, so an unlisted type can't slip through here. The result may be something other than a
// message, as map entries such as Struct::Entry<uint64_t> have numbers too, and reader and writer
// treat those apart.
template <int Key> using ModelType = decltype(ModelKeyDetail::TypeOf<Key>(ModelTypes()));
