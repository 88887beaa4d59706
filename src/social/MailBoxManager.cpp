#include "social/MailBoxManager.h"

#include "client/GameClient.h"
#include "protocol/MailMessages.h"

void MailBoxManager::Initialize(const Notify::MailBoxInfo& data)
{
    _mailBoxInfo = { data.NewInviteFriendMailCount, data.NewInviteFriendReplyMailCount, data.NewMessageMailCount,
        data.NewPostalMailCount, data.TotalNewCount };
    onUpdateMailBoxInfo();
}

void MailBoxManager::SetMailInfoCount()
{
    const int sum =
        _mailBoxInfo.NewInviteFriendMailCount + _mailBoxInfo.NewMessageMailCount + _mailBoxInfo.NewPostalMailCount;
    _mailBoxInfo.TotalNewCount = int16_t(std::clamp(sum, 0, INT16_MAX));
}

void MailBoxManager::SendLoadInviteFriendMail()
{
    GameClient::Instance()->SendPacket(Request::LoadInviteFriendMail());
    LogWriter::WriteDebugAll("SendLoadInviteFriendMail");
}
