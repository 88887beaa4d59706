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
    dispatcher.RegisterDispatcher(&MailBoxInfo);
    // Table
}

void GamePacketDispatcher_Response::Init(NetworkPacketDispatcherHandler& dispatcher)
{
    // Table
    dispatcher.RegisterDispatcher(&JoinGame);
    // Shop
    dispatcher.RegisterDispatcher(&TakeDailyFreeChip);
    dispatcher.RegisterDispatcher(&TakeAlmostLostFreeChip);
    // Social
    // Profile
    // Games
}

void GamePacketDispatcher_Event::Init(NetworkPacketDispatcherHandler&) { }
