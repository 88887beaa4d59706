/*
 * Writes its message on opening, the doubling in yellow and the once-per-player rule in white, and
 * closes with a click sound on OK.
 */
#include "shop/FirstPurchaseGuidePopup.h"

#include "data/texts/TextId.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Label.h"
#include "ui/UIManager.h"

void FirstPurchaseGuidePopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Handler("OnOK", &FirstPurchaseGuidePopup::OnOK);
}

void FirstPurchaseGuidePopup::OnOpen(const FirstPurchaseGuidePopupData&)
{
    FindPart<Label>("msg")->SetText(
        "[ffff00]" + Text(TextId::DoubleChips) + "\n[ffffff]" + Text(TextId::OncePerPlayer));
}

void FirstPurchaseGuidePopup::OnOK()
{
    Close();
    UIManager::Instance()->PlayClickSFX();
}
