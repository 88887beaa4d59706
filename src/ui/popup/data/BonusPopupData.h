#pragma once
#include <cstdint>

#include "protocol/Money.h"

// What the pop-ups open with that give chips or offer them.

struct DailyBonusPopupData {
    int32_t DayIndex = 0;
    Money Reward;
};

struct FreeChipsConfirmPopupData {
    Money ChangeAmount;
    int16_t ReasonType = 0; // why the server gave them
};

struct BuyChipsGuidePopupData {
    Money Missing;
};

struct FirstPurchaseGuidePopupData { };
