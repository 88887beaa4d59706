#pragma once
#include <string>

#include "data/tables/AtlasSprite.h"
#include "engine/core/Callbacks.h"

struct MsgOkPopupData {
    std::string Text;
    Callback OnClosed {}; // however the box closes
    AtlasSprite Arrived {}; // an item's picture that shines on its upper edge
};
