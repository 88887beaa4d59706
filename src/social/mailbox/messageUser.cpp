/*
 * Fills one row of the conversation list with a user's name, photo and number of new messages. The
 * list decides whether the row is marked as selected; a tap just hands the stored id to
 * MailBoxManager, whose current user the list compares when it fills its rows.
 */
#include "social/mailbox/messageUser.h"

#include "base/text/CleanText.h"
#include "client/photo/UserPhotoLoader.h"
#include "engine/core/ComponentInfo.h"
#include "engine/core/SceneObject.h"
#include "engine/view/Label.h"
#include "ui/UIManager.h"

void messageUser::Describe(ComponentInfo& info) { info.Handler("onUserClick", &messageUser::onUserClick); }

void messageUser::OnCreated()
{
    _name = FindPart<Label>("name");
    _messageCountObj = FindPart("count");
    _messageCount = FindPart<Label>("count/text");
    _pic = FindPart<UserPhotoLoader>("pic");
}

void messageUser::setMessageUserInfo(const MailBoxManager::User& user, bool isSelected)
{
    _uniqueID = user.OtherUniqueID;
    _name->SetText(PlayerName(user.AccountName.value_or("")));
    FindPart("selected")->SetActive(isSelected);
    FindPart("unselected")->SetActive(!isSelected);
    // The selected row shows no number, even while its counter is still above zero, as its
    // messages are the ones to be shown.
    const bool hasNew = user.NewMessageMailCount > 0 && !isSelected;
    _messageCountObj->SetActive(hasNew);
    _messageCount->SetText(hasNew ? std::to_string(user.NewMessageMailCount) : "");
    _pic->ChangeTo(_uniqueID, AvatarType(user.AvatarType), user.AvatarUrl.value_or(""));
}

void messageUser::onUserClick()
{
    MailBoxManager::Instance()->SelectUser(_uniqueID);
    UIManager::Instance()->PlayClickSFX();
}
