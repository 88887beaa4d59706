#include "events/eventDooveragainSetPopup.h"

#include "client/GameClient.h"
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
    _chosen = type;
    GameClient::Instance()->SendPacket(Request::DoOverAgainSetType { type });
    UIManager::Instance()->PlayClickSFX();
}

void eventDooveragainSetPopup::OnAnswer(bool isAccepted)
{
    PopupManager::Instance()->ClosePopup(this);
    if (isAccepted && _chosen != Choice::None) {
        const TextId text = _chosen == Choice::OneHour ? TextId::SeeYouInAnHour : TextId::SeeYouInTwoHours;
        UIManager::Instance()->OpenPopupCommon(ToastPopup::CreateData("", Text(text), kToastSeconds));
    }
}
