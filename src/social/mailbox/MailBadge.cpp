/*
 * Adds up two counters of the mailbox info, once at creation and again when that info is updated,
 * and hides the badge when the sum is zero.
 */
#include "social/mailbox/MailBadge.h"

#include "engine/view/Label.h"
#include "social/MailBoxManager.h"

void MailBadge::OnCreated()
{
    MailBoxManager::Instance()->onUpdateMailBoxInfo.Add(this, &MailBadge::Refresh);
    Refresh();
}

void MailBadge::Refresh()
{
    const MailBoxInfo& mail = MailBoxManager::Instance()->_mailBoxInfo;
    const int count = mail.NewMessageMailCount + mail.NewPostalMailCount;
    FindPart("badge")->SetActive(count > 0);
    FindPart<Label>("badge/text")->SetText(count > 0 ? std::to_string(count) : "");
}
