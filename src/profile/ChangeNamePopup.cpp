#include "profile/ChangeNamePopup.h"

#include "client/GameClient.h"
#include "client/MyUserData.h"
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
}

void ChangeNamePopup::OnOpen(const ChangeNamePopupData&)
{
    _nameInputLabel->SetValue(MyUserData::Instance()->accountName());
    _nameInputLabel->Focus();
    OnTyped();
}

void ChangeNamePopup::OnTyped() { _YesButton->SetEnabled(!Trim(_nameInputLabel->Value()).empty()); }

// The server's answer changes the name everywhere.
void ChangeNamePopup::OnYes()
{
    const std::string name = _nameInputLabel->Value();
    GameClient::Instance()->SendPacket(Request::ChangeName { name });
    LogWriter::WriteDebugAll("SendChangeName: {}", name);
    OnNo();
}

void ChangeNamePopup::OnNo()
{
    Close();
    UIManager::Instance()->PlayClickSFX();
}
