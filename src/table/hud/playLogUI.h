#pragma once
#include "table/hud/chatlistUI.h"
#include "table/model/ITableChat.h"

// The course of the hands at a table, line by line.
class playLogUI : public chatlistUI {
public:
    playLogUI() { _linesThatMove = 14; }
    void addPlaylogSlotText(const std::string& text, PlayLogType type)
    {
        AddChatText(text, type == PlayLogType::type1 ? 0.5f : type == PlayLogType::type2 ? 0.75f : 1);
    }
};
