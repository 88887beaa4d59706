#include "ui/popup/MsgOkPopup.h"

#include "engine/core/ComponentInfo.h"
#include "engine/view/Label.h"
#include "ui/UIManager.h"

void MsgOkPopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Handler("OnOK", &MsgOkPopup::OnOK);
}

void MsgOkPopup::OnInit() { _message = FindPart<Label>("msg"); }

void MsgOkPopup::OnOpen(const MsgOkPopupData& data)
{
    _message->SetText(data.Text);
    OnEvent = data.OnClosed;
}

void MsgOkPopup::OnClose() { OnEvent(); }

void MsgOkPopup::OnOK()
{
    Close();
    UIManager::Instance()->PlayClickSFX();
}
