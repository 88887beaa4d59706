/*
 * Connects incoming messages to the functions that act on them. Init passes one dispatcher through
 * three Enter functions, for notices, answers and events, and these hand it the addresses of
 * handlers declared in the feature headers included above. No state is kept here; the entries live
 * in the dispatcher. The groups are namespaces, so this source can't also include the dispatch
 * headers that declare structs of the same names. A new message needs a handler in the fitting
 * namespace, its header above and a line in that group's Enter.
 */
#include "dispatch/GamePacketDispatcher.h"

#include "client/player/PlayerAnswers.h"
#include "events/EventAnswers.h"
#include "leaderboard/LeaderBoardAnswers.h"
#include "lobby/TableListAnswers.h"
#include "minigames/SlotMachineAnswers.h"
#include "net/NetworkPacketDispatcherHandler.h"
#include "profile/ProfileAnswers.h"
#include "protocol/Command.h"
#include "shop/ShopAnswers.h"
#include "social/SocialAnswers.h"
#include "table/guide/RangeAnswers.h"
#include "table/model/TableAnswers.h"
#include "table/model/TableNotices.h"

// Every handler is entered here; it lies with its feature. Messages without one are dropped as they arrive.

namespace GamePacketDispatcher_Notify {
// Enters the notices, which come without a request. The short names are looked up from inside this
// namespace, so a handler declared only in the Response or Event namespace would not be found
// here.
static void Enter(NetworkPacketDispatcherHandler& dispatcher)
{
    // Player
    dispatcher.RegisterDispatcher(uint32_t(Command::ECHO), &Echo);
    // Like Echo, this handler takes the bare command, whose type would fit any message, so the
    // command number has to be passed beside it.
    dispatcher.RegisterDispatcher(uint32_t(Command::HOLDEM_PLAY_STATS), &HoldemPlayStats);
    // From here on the address is all that is passed, so the handler's parameter type has to tell
    // which message it takes. This one takes UserChangeBankroll: the type counts, not the
    // function's name.
    dispatcher.RegisterDispatcher(&UserChangeMoney);
    dispatcher.RegisterDispatcher(&UserChangeLevelExp);
    // Profile
    dispatcher.RegisterDispatcher(&ChangeNameOther);
    dispatcher.RegisterDispatcher(&UserLevelUpReward);
    dispatcher.RegisterDispatcher(&AchievementList);
    dispatcher.RegisterDispatcher(&ChangeAchievement);
    // Easily mixed up with InventoryInfo, which is an answer and is entered under Response.
    dispatcher.RegisterDispatcher(&InventoryItemInfo);
    dispatcher.RegisterDispatcher(&NotificationImgPopup);
    dispatcher.RegisterDispatcher(&NotificationInfo);
    // Social
    dispatcher.RegisterDispatcher(&FriendListInfo);
    dispatcher.RegisterDispatcher(&FriendState);
    dispatcher.RegisterDispatcher(&AddFriend);
    dispatcher.RegisterDispatcher(&MailBoxInfo);
    dispatcher.RegisterDispatcher(&NewInviteFriendMailInfo);
    dispatcher.RegisterDispatcher(&NewInviteFriendReplyMailInfo);
    dispatcher.RegisterDispatcher(&NewMessageMailInfo);
    dispatcher.RegisterDispatcher(&NewPostalMailInfo);
    // Table
    dispatcher.RegisterDispatcher(&JoinTable);
    // Events at the table come as these notices, while the player's own requests are answered in
    // the Response list: GameLeavePlayer here, LeaveGame there. They are separate messages, so a
    // change to how a seat is cleared may concern both handlers.
    dispatcher.RegisterDispatcher(&GameJoinPlayer);
    dispatcher.RegisterDispatcher(&GameLeavePlayer);
    dispatcher.RegisterDispatcher(&GameStandUpPlayer);
    dispatcher.RegisterDispatcher(&NeedRebuyin);
    dispatcher.RegisterDispatcher(&GameExchangePlayer);
    // Takes the notice HoldemTablePlayData. The answer HoldemTablePlayInfo is another message with
    // its own entry below.
    dispatcher.RegisterDispatcher(&GameTablePlayData);
    dispatcher.RegisterDispatcher(&GameSyncMoney);
    dispatcher.RegisterDispatcher(&GameChangePlayerState);
    dispatcher.RegisterDispatcher(&GameChangeRoundState);
    dispatcher.RegisterDispatcher(&GameChangeTablePosition);
    dispatcher.RegisterDispatcher(&GameChangeTableBlindMoney);
    dispatcher.RegisterDispatcher(&GameStartBettingPlayer);
    dispatcher.RegisterDispatcher(&GameFinishBettingPlayer);
    dispatcher.RegisterDispatcher(&GameCloseBettingRound);
    dispatcher.RegisterDispatcher(&GamePlayerPocketCard);
    dispatcher.RegisterDispatcher(&GameCommunityCard);
    dispatcher.RegisterDispatcher(&GameRoundResult);
    dispatcher.RegisterDispatcher(&BuyTableItemInfo);
    dispatcher.RegisterDispatcher(&TableItemInfo);
    dispatcher.RegisterDispatcher(&ChatMessage);
    dispatcher.RegisterDispatcher(&RewardTournamentPrize);
    dispatcher.RegisterDispatcher(&ChangeLevel);
    dispatcher.RegisterDispatcher(&GiftTableItemByDealer);
    // Games
    dispatcher.RegisterDispatcher(&SlotMachineInfo);
}
} // namespace GamePacketDispatcher_Notify

namespace GamePacketDispatcher_Response {
// Enters the answers to the client's requests. An answer left out of this list is dropped on
// arrival, and whatever waits for it hears nothing: without JoinGame, for one, a refused join
// would leave the loading screen up.
static void Enter(NetworkPacketDispatcherHandler& dispatcher)
{
    // Table
    dispatcher.RegisterDispatcher(&JoinGame);
    dispatcher.RegisterDispatcher(&JoinGameDirect);
    dispatcher.RegisterDispatcher(&JoinGameInObserver);
    dispatcher.RegisterDispatcher(&BuyinGame);
    dispatcher.RegisterDispatcher(&RebuyinGame);
    dispatcher.RegisterDispatcher(&ExchangeStack);
    dispatcher.RegisterDispatcher(&LeaveGame);
    dispatcher.RegisterDispatcher(&StandUpGame);
    dispatcher.RegisterDispatcher(&CommandBetting);
    dispatcher.RegisterDispatcher(&SendChat);
    dispatcher.RegisterDispatcher(&UnlockUpdateUI);
    dispatcher.RegisterDispatcher(&HoldemTableSummaryList);
    dispatcher.RegisterDispatcher(&HoldemTablePlayInfo);
    // The two hand range answers stand with the table, as their feature lies in table/guide, while
    // GamePacketDispatcher_Response.h lists them with the games.
    dispatcher.RegisterDispatcher(&LoadHandRange);
    dispatcher.RegisterDispatcher(&SaveHandRange);
    // Shop
    dispatcher.RegisterDispatcher(&CashProductInfoList);
    dispatcher.RegisterDispatcher(&PreparingPurchase);
    dispatcher.RegisterDispatcher(&CheckPurchaseReceipt);
    dispatcher.RegisterDispatcher(&ShopItemSubGroupList);
    dispatcher.RegisterDispatcher(&ShopItemListInfo);
    dispatcher.RegisterDispatcher(&BuyTableItem);
    dispatcher.RegisterDispatcher(&BuyPropertyItem);
    dispatcher.RegisterDispatcher(&TakeDailyFreeChip);
    dispatcher.RegisterDispatcher(&TakeAlmostLostFreeChip);
    dispatcher.RegisterDispatcher(&GetCouponReward);
    dispatcher.RegisterDispatcher(&LoadADInfo);
    // Social
    dispatcher.RegisterDispatcher(&FindFriend);
    dispatcher.RegisterDispatcher(&DeleteFriend);
    dispatcher.RegisterDispatcher(&FacebookFriendList);
    dispatcher.RegisterDispatcher(&AddInvitedFacebookFriend);
    dispatcher.RegisterDispatcher(&SendInviteFriendMail);
    dispatcher.RegisterDispatcher(&ReplyInviteFriendMail);
    dispatcher.RegisterDispatcher(&LoadInviteFriendMail);
    dispatcher.RegisterDispatcher(&LoadInviteFriendReplyMail);
    dispatcher.RegisterDispatcher(&LoadMessageMailUserList);
    dispatcher.RegisterDispatcher(&LoadMessageMail);
    dispatcher.RegisterDispatcher(&SendMessageMail);
    dispatcher.RegisterDispatcher(&DeleteMessageMail);
    dispatcher.RegisterDispatcher(&LoadPostalMail);
    dispatcher.RegisterDispatcher(&ActionPostalMail);
    dispatcher.RegisterDispatcher(&SendFreeChip);
    // The page post answers count as social here and as profile in
    // GamePacketDispatcher_Response.h, so look in both groups when searching for one.
    dispatcher.RegisterDispatcher(&GetFacebookPagePostInfo);
    dispatcher.RegisterDispatcher(&PostFacebookPagePostInfo);
    // Leaderboards
    dispatcher.RegisterDispatcher(&GetRankWeeklyHotPlayer);
    dispatcher.RegisterDispatcher(&GetRankWeeklyWon);
    dispatcher.RegisterDispatcher(&GetRankWeeklyMaxWonMoney);
    dispatcher.RegisterDispatcher(&GetRankWeeklySumWonMoney);
    // Profile
    dispatcher.RegisterDispatcher(&UserProfile);
    dispatcher.RegisterDispatcher(&InventoryInfo);
    // Grouped with the profile here, but with the shop in GamePacketDispatcher_Response.h.
    dispatcher.RegisterDispatcher(&ResalePropertyItem);
    dispatcher.RegisterDispatcher(&ChangeName);
    dispatcher.RegisterDispatcher(&SaveProfilePhotoType);
    dispatcher.RegisterDispatcher(&GetAchievementReward);
    // Games
    dispatcher.RegisterDispatcher(&PlaySlotMachine);
    dispatcher.RegisterDispatcher(&EndSlotMachine);
}
} // namespace GamePacketDispatcher_Response

namespace GamePacketDispatcher_Event {
// Enters whatever concerns events, asked for or not: StartEvent takes a Notify message,
// CheckDailyLoginEvent a Response one. The feature decides the group here, not the direction of
// the talk.
static void Enter(NetworkPacketDispatcherHandler& dispatcher)
{
    dispatcher.RegisterDispatcher(&EventList);
    dispatcher.RegisterDispatcher(&StartEvent);
    dispatcher.RegisterDispatcher(&EndEvent);
    dispatcher.RegisterDispatcher(&CheckDailyLoginEvent);
    // The name is spelled Evetn where it is declared too, as with the Valentine's Day info below,
    // so a renaming has to touch both places.
    dispatcher.RegisterDispatcher(&EvetnTimeWinLoseBonusInfo);
    dispatcher.RegisterDispatcher(&EventTimeWinLoseBonusAddReward);
    dispatcher.RegisterDispatcher(&EventTimeWinLoseBonus_GetReward);
    dispatcher.RegisterDispatcher(&EventDoOverAgainGetState);
    dispatcher.RegisterDispatcher(&EventDoOverAgainSetType);
    dispatcher.RegisterDispatcher(&EventDoOverTimesUp);
    dispatcher.RegisterDispatcher(&EventDoOverGetReward);
    dispatcher.RegisterDispatcher(&EvetnValentinesDayInfo);
    dispatcher.RegisterDispatcher(&EventValentinesDayAdd);
    dispatcher.RegisterDispatcher(&EventValentinesDayUse);
}
} // namespace GamePacketDispatcher_Event

void GamePacketDispatcher::Init(NetworkPacketDispatcherHandler& dispatcher)
{
    // All three groups fill the same dispatcher. A second Init on it would enter every handler
    // again.
    GamePacketDispatcher_Notify::Enter(dispatcher);
    GamePacketDispatcher_Response::Enter(dispatcher);
    GamePacketDispatcher_Event::Enter(dispatcher);
}
