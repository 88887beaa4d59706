#pragma once
#include <cstdint>

#include "protocol/GameTypes.h"

// What the buy-in pop-up opens with.
struct BuyinPopupData {
    BuyinType reason = BuyinType::Rebuyin;
    uint32_t tableNumber = 0;
    int32_t seatNumber = 0;
};
