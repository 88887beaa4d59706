/*
 * Passes the server's mailbox message straight on to MailBoxManager.
 */
#include "dispatch/GamePacketDispatcher_Notify.h"
#include "social/MailBoxManager.h"

void GamePacketDispatcher_Notify::MailBoxInfo(const Notify::MailBoxInfo& message)
{
    MailBoxManager::Instance()->Initialize(message);
}
