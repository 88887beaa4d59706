#include "social/SocialAnswers.h"

#include "social/FriendListData.h"
#include "social/MailBoxManager.h"

void GamePacketDispatcher_Notify::MailBoxInfo(const Notify::MailBoxInfo& message)
{
    MailBoxManager::Instance()->Initialize(message);
}

void GamePacketDispatcher_Notify::FriendListInfo(const Notify::FriendListInfo& message)
{
    FriendListData::Instance()->Initialize(message);
}

void GamePacketDispatcher_Notify::FriendState(const Notify::FriendState& message)
{
    FriendListData::Instance()->setFriendState(message.FriendUniqueID, message.StateType);
}

void GamePacketDispatcher_Notify::AddFriend(const Notify::AddFriend& message)
{
    if (message.Friend)
        FriendListData::Instance()->addFriend(*message.Friend);
}
