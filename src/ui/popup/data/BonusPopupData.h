#pragma once
#include <cstdint>

#include "protocol/Money.h"
#include "ui/popup/PopupType.h"

// What the pop-ups open with that give chips or offer them.

struct DailyBonusPopupData {
    static constexpr PopupType Popup = PopupType::DailyBonus;
    int32_t DayIndex = 0;
    Money Reward;
};

struct FreeChipsConfirmPopupData {
    static constexpr PopupType Popup = PopupType::FreeChipsConfirm;
    Money ChangeAmount;
    int16_t ReasonType = 0; // why the server gave them
};

struct BuyChipsGuidePopupData {
    static constexpr PopupType Popup = PopupType::BuyChipsGuide;
    Money Missing;
};

struct FirstPurchaseGuidePopupData {
    static constexpr PopupType Popup = PopupType::FirstPurchaseGuide;
};
