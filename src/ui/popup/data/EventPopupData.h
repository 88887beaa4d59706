#pragma once
#include <cstdint>
#include <string>

#include "engine/core/Callbacks.h"
#include "ui/popup/PopupType.h"

// What the pop-ups of seasonal events open with.

struct DoOverAgainPopupData {
    static constexpr PopupType Popup = PopupType::EventDoOverAgain;
};

struct ValentinesDayPopupData {
    static constexpr PopupType Popup = PopupType::ValentinesDay;
};

struct ValentinesResultPopupData {
    static constexpr PopupType Popup = PopupType::ValentinesResult;
    uint32_t Item = 0;
    uint64_t Count = 0;
};

struct ValentinesNotiPopupData {
    static constexpr PopupType Popup = PopupType::ValentinesNoti;
    std::string userName; // who won
    uint32_t itemIndex = 0;
    uint64_t itemCount = 0;
    float staySec = 0;
    Callback callback {}; // for a tap
};
