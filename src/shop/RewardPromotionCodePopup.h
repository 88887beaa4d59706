#pragma once
#include "ui/popup/PicturePopup.h"
#include "ui/popup/data/PromotionPopupData.h"

// Shows the picture of what a coupon has brought.
class RewardPromotionCodePopup : public PicturePopup<PromotionRewardPopupData> {
public:
    void OnOpen(const PromotionRewardPopupData& data) override { Load(data.RewardURL); }
};
