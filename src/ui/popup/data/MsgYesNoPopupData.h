#pragma once
#include <string>

#include "engine/core/Callbacks.h"
#include "ui/popup/PopupType.h"

struct MsgYesNoPopupData {
    static constexpr PopupType Popup = PopupType::MsgYesNo;
    std::string Text;
    Delegate<bool> OnAnswer {}; // however the box closes; only Yes is true
};

// The same above all other pop-ups.
struct TopMsgYesNoPopupData : MsgYesNoPopupData {
    static constexpr PopupType Popup = PopupType::TopMsgYesNo;
};
