#pragma once
#include "net/NetCommand.h"
#include "protocol/ProfileMessages.h"
#include "protocol/ServiceMessages.h"

// What the game server tells about the player.

namespace GamePacketDispatcher_Notify {
void Echo(const Kuv::Net::NetCommand& command);
void UserChangeMoney(const Notify::UserChangeBankroll& message);
void UserChangeLevelExp(const Notify::UserChangeLevelExp& message);
void HoldemPlayStats(const Kuv::Net::NetCommand& command);
void NotificationInfo(const Notify::Notification& message);
} // namespace GamePacketDispatcher_Notify
