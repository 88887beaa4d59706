#pragma once
#include "ui/popup/PopupOf.h"
#include "ui/popup/data/PromotionPopupData.h"

class DownloadTexture;

// Shows the picture of what a coupon has brought.
class RewardPromotionCodePopup : public PopupOf<PromotionRewardPopupData> {
public:
    static void Describe(ComponentInfo& info);
    using PopupOf::OnOpen;

    void OnInit() override;
    void OnOpen(const PromotionRewardPopupData& data) override;
    void OnClose() override;
    void OnYes();
    void TextureOnFinish() { ShowLoading(false); }

private:
    void ShowLoading(bool isOn);

    Ref<DownloadTexture> _bannerLink;
    Ref<SceneObject> loading, back;
};
