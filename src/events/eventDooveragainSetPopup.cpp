#include "events/eventDooveragainSetPopup.h"

#include "client/TapRequests.h"
#include "data/texts/TextId.h"
#include "engine/core/ComponentInfo.h"
#include "ui/UIManager.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/ToastPopup.h"

using Choice = Request::DoOverAgainSetType::Types;

static constexpr float kToastSeconds = 2;

void eventDooveragainSetPopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Handler("OnSelectTypeA", &eventDooveragainSetPopup::OnSelectTypeA);
    info.Handler("OnSelectTypeB", &eventDooveragainSetPopup::OnSelectTypeB);
}

void eventDooveragainSetPopup::OnInit() { SetClosable(false); }

void eventDooveragainSetPopup::Choose(Choice type)
{
    TapRequests::Send(Request::DoOverAgainSetType { type }, { .OnAccepted = [type] {
        const TextId text = type == Choice::OneHour ? TextId::SeeYouInAnHour : TextId::SeeYouInTwoHours;
        UIManager::Instance()->OpenPopupCommon(ToastPopup::CreateData("", Text(text), kToastSeconds));
    } });
    PopupManager::Instance()->ClosePopup(this);
    UIManager::Instance()->PlayClickSFX();
}
