#pragma once
#include <cstdint>

#include "protocol/GameTypes.h"
#include "protocol/Money.h"

// What the pop-ups open with that give chips or offer them.

struct DailyBonusPopupData {
    int32_t DayIndex = 0;
    Money Reward;
};

struct FreeChipsConfirmPopupData {
    Money ChangeAmount;
    ChipsReason ReasonType = ChipsReason::None;
};

struct BuyChipsGuidePopupData {
    Money Missing;
};

struct FirstPurchaseGuidePopupData { };
