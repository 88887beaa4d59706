#pragma once
#include <string>

#include "engine/core/Callbacks.h"

struct ToastPopupData {
    std::string title; // may be empty
    std::string msg;
    float staySec = 2; // from the opening to the start of the fade-out
    Callback callback {}; // when it is tapped; it stays open
};

// The same, said by the dealer.
struct DealerGuidePopupData : ToastPopupData { };
