/*
 * Shows the picture of a reward from its address, and the loading parts while it is awaited.
 * OnOpen sets the address and starts the download; OnClose clears it and turns the loading parts
 * on for the next time.
 */
#include "shop/RewardPromotionCodePopup.h"

#include "engine/core/ComponentInfo.h"
#include "engine/core/SceneObject.h"
#include "ui/UIManager.h"
#include "ui/widget/DownloadTexture.h"

void RewardPromotionCodePopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Field("loading", &RewardPromotionCodePopup::loading);
    info.Field("back", &RewardPromotionCodePopup::back);
    info.Handler("OnYes", &RewardPromotionCodePopup::OnYes);
    info.Handler("TextureOnFinish", &RewardPromotionCodePopup::TextureOnFinish);
}

void RewardPromotionCodePopup::OnInit()
{
    _bannerLink = FindPart<DownloadTexture>("reward/Texture");
    ShowLoading(false);
}

void RewardPromotionCodePopup::OnOpen(const PromotionRewardPopupData& data)
{
    // Since OnClose empties the address, a reopened pop-up loads even the same picture again. An
    // empty address then counts as no change: the loading parts are hidden and nothing is fetched.
    const bool isOther = _bannerLink->url != data.RewardURL;
    ShowLoading(isOther);
    if (!isOther)
        return;
    _bannerLink->url = data.RewardURL;
    _bannerLink->StartRoutine(_bannerLink->Reload());
}

// The next picture comes in its place.
void RewardPromotionCodePopup::OnClose()
{
    _bannerLink->url.clear();
    ShowLoading(true);
}

void RewardPromotionCodePopup::OnYes()
{
    Close();
    UIManager::Instance()->PlayClickSFX();
}

void RewardPromotionCodePopup::ShowLoading(bool isOn)
{
    for (const Ref<SceneObject>& part : { loading, back }) {
        // Either part may be missing.
        if (part)
            part->SetActive(isOn);
    }
}
