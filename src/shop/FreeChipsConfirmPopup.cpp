/*
 * Shows how many chips a player was given, with a title and a message chosen by the reason. OnOpen
 * looks the reason up in a table, fills the labels and starts the falling chips with their sound.
 * Both buttons end in OnOK, the shop button after opening the cash page for the player.
 */
#include "shop/FreeChipsConfirmPopup.h"

#include <algorithm>

#include "client/player/MyUserData.h"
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
    // A new ChipsReason needs a row here, or its pop-up closes as soon as it opens. Bonus and
    // OtherBonus share their texts on purpose of the table: two rows, one wording.
    static constexpr struct {
        ChipsReason Reason;
        TextId Title, Message;
    } kReasons[] = {
        { ChipsReason::Video, TextId::VideoChips, TextId::VideoChipsMessage },
        { ChipsReason::Offer, TextId::OfferChips, TextId::OfferChipsMessage },
        { ChipsReason::Invitation, TextId::InvitationChips, TextId::InvitationChipsMessage },
        { ChipsReason::Daily, TextId::DailyFreeChips, TextId::DailyFreeChipsMessage },
        { ChipsReason::Welcome, TextId::Welcome, TextId::WelcomeChips },
        { ChipsReason::Bonus, TextId::BonusForYou, TextId::BonusMessage },
        { ChipsReason::OtherBonus, TextId::BonusForYou, TextId::BonusMessage },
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
        // Rewound first, so that a pop-up opened again plays the fall from its start and doesn't
        // rest where the last run ended.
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
    // Brings the closing and the click sound; playing one here as well would double it.
    OnOK();
}
