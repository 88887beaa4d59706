/*
 * Shows the friend's name, restarts its alpha tween at each opening, and on closing turns to
 * MailBoxManager for the next reply.
 */
#include "social/friends/friendAddCoinfirmPopup.h"

#include "engine/view/Label.h"
#include "engine/view/Tweens.h"
#include "social/MailBoxManager.h"
#include "ui/popup/IPopupBackground.h"

void friendAddCoinfirmPopup::OnInit()
{
    _name = FindPart<Label>("name");
    _tweenAlpha = Object().GetComponent<TweenAlpha>();
}

void friendAddCoinfirmPopup::OnOpen(const FriendAddConfirmPopupData& data)
{
    _name->SetText(data.friendName);
    _tweenAlpha->Rewind();
    _tweenAlpha->PlayForward();
}

void friendAddCoinfirmPopup::OnClose() { MailBoxManager::Instance()->AlarmInviteFriendReply(); }

// It stands without the dark screen of other pop-ups.
Routine friendAddCoinfirmPopup::BeginOpen()
{
    // Started on its own and not awaited, so the opening does not wait for the background to go.
    StartRoutine(popupBackground->BeginClose());
    co_return;
}
