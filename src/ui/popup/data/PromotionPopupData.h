#pragma once
#include <string>

#include "ui/popup/PopupType.h"

// Coupons: their codes are typed in, their rewards shown.

struct PromotionInputPopupData {
    static constexpr PopupType Popup = PopupType::PromotionInput;
};

struct PromotionRewardPopupData {
    static constexpr PopupType Popup = PopupType::PromotionReward;
    std::string RewardURL; // of a picture
};
