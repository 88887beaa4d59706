/*
 * Asks the server for a new name and remembers the wish until it is accepted. OnYes sends what was
 * typed and closes; when the popup opens again without an acceptance, OnOpen offers the same text
 * once more.
 */
#include "profile/ChangeNamePopup.h"

#include "client/TapRequests.h"
#include "client/player/MyUserData.h"
#include "engine/basics/Text.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Button.h"
#include "engine/view/TextField.h"
#include "protocol/ProfileMessages.h"
#include "ui/UIManager.h"

void ChangeNamePopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Handler("OnYes", &ChangeNamePopup::OnYes);
    info.Handler("OnNo", &ChangeNamePopup::OnNo);
}

void ChangeNamePopup::OnInit()
{
    _nameInputLabel = FindPart<TextField>("input/Label");
    _nameInputLabel->Changed.Add(this, &ChangeNamePopup::OnTyped);
    _YesButton = FindPart<Button>("yes");
    // One player's wish must not turn up when another one opens the popup.
    MyUserData::Instance()->onChangePlayer.Add(this, &ChangeNamePopup::ForgetWish);
}

void ChangeNamePopup::OnOpen(const ChangeNamePopupData&)
{
    // Taken out as it is used, so a wish is offered again just once unless OnYes sets it anew.
    const std::string wish = std::exchange(_wish, "");
    _nameInputLabel->SetValue(wish.empty() ? MyUserData::Instance()->accountName() : wish);
    _nameInputLabel->Focus();
    // Brings the button in line with the starting text, before anything is typed.
    OnTyped();
}

void ChangeNamePopup::OnTyped() { _YesButton->SetEnabled(!Trim(_nameInputLabel->ValueWhenLeft()).empty()); }

// The server's answer changes the name everywhere.
void ChangeNamePopup::OnYes()
{
    _wish = _nameInputLabel->Value();
    TapRequests::Send(Request::ChangeName { _wish }, { .OnAccepted = { this, &ChangeNamePopup::ForgetWish } });
    LogWriter::WriteDebugAll("SendChangeName: {}", _wish);
    // The popup closes without waiting for the server's answer.
    OnNo();
}

void ChangeNamePopup::OnNo()
{
    Close();
    UIManager::Instance()->PlayClickSFX();
}
