#pragma once
#include "protocol/FriendMessages.h"
#include "protocol/MailMessages.h"

// What the game server tells and answers about friends and mail.

namespace GamePacketDispatcher_Notify {
void MailBoxInfo(const Notify::MailBoxInfo& message);
void FriendListInfo(const Notify::FriendListInfo& message);
void FriendState(const Notify::FriendState& message);
void AddFriend(const Notify::AddFriend& message);
} // namespace GamePacketDispatcher_Notify
