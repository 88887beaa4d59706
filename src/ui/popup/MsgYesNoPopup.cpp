/*
 * Asks a question and reports the answer when it closes: Reply stores the choice and asks to
 * close, and OnClose hands it to the callback.
 */
#include "ui/popup/MsgYesNoPopup.h"

#include "engine/core/ComponentInfo.h"
#include "engine/view/Label.h"
#include "ui/UIManager.h"

void MsgYesNoPopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Handler("OnYes", &MsgYesNoPopup::OnYes);
    info.Handler("OnNo", &MsgYesNoPopup::OnNo);
}

void MsgYesNoPopup::OnInit() { _message = FindPart<Label>("msg"); }

void MsgYesNoPopup::OnOpen(const MsgYesNoPopupData& data)
{
    // Closing without a button, as by the back key, thus answers no, even if the last opening
    // ended with yes.
    IsYes = false;
    _message->SetText(data.Text);
    OnEvent = data.OnAnswer;
}

void MsgYesNoPopup::OnClose() { OnEvent(IsYes); }

void MsgYesNoPopup::Reply(bool isYes)
{
    // Stored before Close, since OnClose reads it.
    IsYes = isYes;
    Close();
    UIManager::Instance()->PlayClickSFX();
}
