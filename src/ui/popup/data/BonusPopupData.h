#pragma once
#include <cstdint>

#include "protocol/GameTypes.h"
#include "protocol/Money.h"
#include "ui/popup/data/ShopPopupData.h"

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
    ShopPopupData Packs { ShopGroup::Cash }; // the shop that has more of them
};

struct FirstPurchaseGuidePopupData { };
