/*
 * Two rules for the back key, each returning whether it used the key up. One closes the front
 * pop-up, and the other asks whether to quit.
 */
#include "ui/BackKey.h"

#include "data/texts/ClientStringScript.h"
#include "data/texts/LanguageManager.h"
#include "data/texts/TextId.h"
#include "engine/view/TouchMute.h"
#include "ui/UIManager.h"
#include "ui/popup/IPopup.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/PopupTarget.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/MsgYesNoPopupData.h"

bool BackKey::ClosePopup()
{
    PopupManager* popups = PopupManager::Instance();
    if (!popups->Inited())
        return false;
    IPopup* top = popups->GetTopPopup(false);
    const Ref<PopupTarget> table = UIManager::Instance()->GetCurrentTablePopupTarget();
    // In the menu the current target is the common one, which the call above has already searched.
    if (!top && table != popups->popupDefaultTarget())
        top = popups->GetTopPopupTarget(table, false);
    if (top && !TouchMute::IsOn(top->Object())) // or it has come only now, and the key is meant for what lies below
        top->Close();
    // A question that can't be closed takes the key, too.
    return top || popups->IsOpenedPopup(PopupType::TopMsgYesNo, false);
}

bool BackKey::AskToQuit()
{
    // Without texts the rule reports that it didn't apply.
    const ClientStringScript* texts = LanguageManager::Instance()->stringTable();
    if (!texts)
        return false;
    if (PopupManager::Instance()->Inited()) {
        const auto quit = [](bool isYes) {
            if (isYes)
                App::Get().Quit();
        };
        UIManager::Instance()->OpenPopupCommon(TopMsgYesNoPopupData { { Text(TextId::QuitQuestion), quit } });
    }
    // The key counts as used even while the pop-up manager isn't ready and no question appears.
    return true;
}
