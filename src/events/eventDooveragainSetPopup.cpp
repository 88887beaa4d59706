/*
 * Lets the player pick one of two lengths of time and tells the server. Both buttons end in
 * Choose, which sends the request and closes the pop-up without waiting; the toast follows when
 * the server accepts.
 */
#include "events/eventDooveragainSetPopup.h"

#include "client/TapRequests.h"
#include "data/texts/TextId.h"
#include "engine/core/ComponentInfo.h"
#include "ui/UIManager.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/data/ToastPopupData.h"

using Choice = Request::DoOverAgainSetType::Types;

void eventDooveragainSetPopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Handler("OnSelectTypeA", &eventDooveragainSetPopup::OnSelectTypeA);
    info.Handler("OnSelectTypeB", &eventDooveragainSetPopup::OnSelectTypeB);
}

void eventDooveragainSetPopup::OnInit() { SetClosable(false); }

void eventDooveragainSetPopup::Choose(Choice type)
{
    // The callback holds a copy of the choice and not the pop-up, which is closed before the
    // answer matters.
    TapRequests::Send(Request::DoOverAgainSetType { type }, { .OnAccepted = [type] {
        const TextId text = type == Choice::OneHour ? TextId::SeeYouInAnHour : TextId::SeeYouInTwoHours;
        UIManager::Instance()->OpenPopupCommon(ToastPopupData { "", Text(text) });
    } });
    PopupManager::Instance()->ClosePopup(this);
    UIManager::Instance()->PlayClickSFX();
}
