#include "shop/FreeChipsConfirmPopup.h"

#include <algorithm>

#include "client/MyUserData.h"
#include "data/texts/TextId.h"
#include "engine/core/ComponentInfo.h"
#include "engine/core/SceneObject.h"
#include "engine/view/Label.h"
#include "engine/view/Tweens.h"
#include "ui/UIManager.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/ShopPopupData.h"

static constexpr int kMostOpen = 5;

void FreeChipsConfirmPopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Handler("OnOK", &FreeChipsConfirmPopup::OnOK);
    info.Handler("OnShop", &FreeChipsConfirmPopup::OnShop);
}

void FreeChipsConfirmPopup::OnInit()
{
    PopupManager::Instance()->SetMaxPopupOneTarget(PopupType::FreeChipsConfirm, kMostOpen);
}

void FreeChipsConfirmPopup::OnOpen(const FreeChipsConfirmPopupData& data)
{
    static constexpr struct {
        int16_t Reason;
        TextId Title, Message;
    } kReasons[] = {
        { 2, TextId::VideoChips, TextId::VideoChipsMessage },
        { 3, TextId::OfferChips, TextId::OfferChipsMessage },
        { 4, TextId::InvitationChips, TextId::InvitationChipsMessage },
        { 13, TextId::DailyFreeChips, TextId::DailyFreeChipsMessage },
        { 14, TextId::Welcome, TextId::WelcomeChips },
        { 27, TextId::BonusForYou, TextId::BonusMessage },
        { 28, TextId::BonusForYou, TextId::BonusMessage },
    };
    const auto reason = std::ranges::find(kReasons, data.ReasonType, [](const auto& one) { return one.Reason; });
    if (reason == std::end(kReasons)) {
        Close();
        return;
    }
    FindPart<Label>("chipsText")->SetText("$" + data.ChangeAmount.ToShortString());
    FindPart<Label>("title/label")->SetText(Text(reason->Title));
    FindPart<Label>("msg")->SetText(Text(reason->Message));
    for (TweenPosition* const drop : Object().GetComponentsBelow<TweenPosition>(true)) {
        drop->Rewind();
        drop->PlayForward();
    }
    UIManager::Instance()->PlayStackingChipsSFX();
}

void FreeChipsConfirmPopup::OnOK()
{
    Close();
    UIManager::Instance()->PlayClickSFX();
}

void FreeChipsConfirmPopup::OnShop()
{
    UIManager::Instance()->OpenPopupCurrentTable(
        ShopPopupData { ShopGroup::Cash, MyUserData::Instance()->playerUid() });
    OnOK();
}
