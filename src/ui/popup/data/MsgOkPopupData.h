#pragma once
#include <string>

#include "data/tables/AtlasSprite.h"
#include "engine/core/Callbacks.h"
#include "ui/popup/PopupType.h"

struct MsgOkPopupData {
    static constexpr PopupType Popup = PopupType::MsgOk;
    std::string Text;
    Callback OnClosed {}; // however the box closes
    AtlasSprite Arrived {}; // an item's picture that shines on its upper edge
};
