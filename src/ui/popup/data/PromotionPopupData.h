#pragma once
#include <string>

// Coupons: their codes are typed in, their rewards shown.

struct PromotionInputPopupData { };

struct PromotionRewardPopupData {
    std::string RewardURL; // of a picture
};
