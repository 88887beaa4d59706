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

void MsgOkPopup::OnOpen(const AnyValue& data, const AnyValue& subData)
{
    _message->SetText(data.GetOr<std::string>({}));
    OnEvent = subData.GetOr<Callback>({});
}

void MsgOkPopup::OnClose() { OnEvent(); }

void MsgOkPopup::OnOK()
{
    Close();
    UIManager::Instance()->PlayClickSFX();
}
