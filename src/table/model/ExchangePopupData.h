#pragma once
#include <cstdint>

// What the pop-up for changing one's stack opens with.
struct ExchangePopupData {
    uint32_t tableNumber = 0;
    int32_t seatNumber = 0;
};
