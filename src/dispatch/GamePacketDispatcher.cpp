#include "dispatch/GamePacketDispatcher.h"

#include "dispatch/GamePacketDispatcher_Event.h"
#include "dispatch/GamePacketDispatcher_Notify.h"
#include "dispatch/GamePacketDispatcher_Response.h"
#include "net/NetworkPacketDispatcherHandler.h"

// Every handler that has a body is entered here. Messages without one are dropped as they arrive.

void GamePacketDispatcher::Init(NetworkPacketDispatcherHandler& dispatcher)
{
    GamePacketDispatcher_Notify::Init(dispatcher);
    GamePacketDispatcher_Response::Init(dispatcher);
    GamePacketDispatcher_Event::Init(dispatcher);
}

void GamePacketDispatcher_Notify::Init(NetworkPacketDispatcherHandler& dispatcher)
{
    // Player
    dispatcher.RegisterDispatcher(uint32_t(Command::ECHO), &Echo);
    dispatcher.RegisterDispatcher(uint32_t(Command::HOLDEM_PLAY_STATS), &HoldemPlayStats);
    dispatcher.RegisterDispatcher(&UserChangeMoney);
    dispatcher.RegisterDispatcher(&UserChangeLevelExp);
    // Social
    dispatcher.RegisterDispatcher(&FriendListInfo);
    dispatcher.RegisterDispatcher(&FriendState);
    dispatcher.RegisterDispatcher(&AddFriend);
    dispatcher.RegisterDispatcher(&MailBoxInfo);
    // Table
    dispatcher.RegisterDispatcher(&JoinTable);
    dispatcher.RegisterDispatcher(&GameJoinPlayer);
    dispatcher.RegisterDispatcher(&GameLeavePlayer);
    dispatcher.RegisterDispatcher(&GameStandUpPlayer);
    dispatcher.RegisterDispatcher(&NeedRebuyin);
    dispatcher.RegisterDispatcher(&GameExchangePlayer);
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
}

void GamePacketDispatcher_Response::Init(NetworkPacketDispatcherHandler& dispatcher)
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
    dispatcher.RegisterDispatcher(&LoadHandRange);
    dispatcher.RegisterDispatcher(&SaveHandRange);
    // Shop
    dispatcher.RegisterDispatcher(&TakeDailyFreeChip);
    dispatcher.RegisterDispatcher(&TakeAlmostLostFreeChip);
    // Social
    // Profile
    // Games
}

void GamePacketDispatcher_Event::Init(NetworkPacketDispatcherHandler& dispatcher)
{
    dispatcher.RegisterDispatcher(&EventList);
    dispatcher.RegisterDispatcher(&StartEvent);
    dispatcher.RegisterDispatcher(&EndEvent);
    dispatcher.RegisterDispatcher(&CheckDailyLoginEvent);
    dispatcher.RegisterDispatcher(&EvetnTimeWinLoseBonusInfo);
    dispatcher.RegisterDispatcher(&EventTimeWinLoseBonusAddReward);
    dispatcher.RegisterDispatcher(&EventTimeWinLoseBonus_GetReward);
}
