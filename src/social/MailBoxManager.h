#pragma once
#include "base/SingletonComponent.h"

namespace Notify {
struct MailBoxInfo;
}

// How much new mail there is, by its kind.
struct MailBoxInfo {
    int16_t NewInviteFriendMailCount = 0; // received, not answered
    int16_t NewInviteFriendReplyMailCount = 0; // friends who have accepted
    int16_t NewMessageMailCount = 0;
    int16_t NewPostalMailCount = 0; // presents not yet claimed
    int16_t TotalNewCount = 0; // for the badge in the main menu
};

// The player's mailbox on the game server.
class MailBoxManager : public SingletonComponent<MailBoxManager> {
public:
    MailBoxInfo _mailBoxInfo;
    Event<> onUpdateMailBoxInfo; // a count has changed

    void Initialize(const Notify::MailBoxInfo& data);
    // Counts what the badge shows: all but the replies.
    void SetMailInfoCount();
    // The invitations come back one by one, as questions.
    void SendLoadInviteFriendMail();
};
