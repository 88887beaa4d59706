#pragma once
#include <string>

#include "engine/core/Callbacks.h"

struct MsgYesNoPopupData {
    std::string Text;
    Delegate<bool> OnAnswer {}; // however the box closes; only Yes is true
};

// The same above all other pop-ups.
struct TopMsgYesNoPopupData : MsgYesNoPopupData { };
