#pragma once
#include <cstdint>
#include <string>

#include "engine/core/Callbacks.h"

// What the pop-ups of seasonal events open with.

struct DoOverAgainPopupData { };

struct ValentinesDayPopupData { };

struct ValentinesResultPopupData {
    uint32_t Item = 0;
    uint64_t Count = 0;
};

struct ValentinesNotiPopupData {
    std::string userName; // who won
    uint32_t itemIndex = 0;
    uint64_t itemCount = 0;
    float staySec = 0;
    Callback callback {}; // for a tap
};
