#pragma once
#include <deque>
#include <string>

#include "engine/core/Component.h"

class Label;
class RowList;
class ScrollArea;

// The lines of a table's chat, the newest at the bottom. Long messages take several.
class chatlistUI : public Component {
public:
    void Init();
    // The name of who speaks, if there is one, begins the text.
    void AddChatText(const std::string& text, float textalpha, size_t nameLength = 0);
    // After it was hidden.
    void refreshView();

protected:
    // While the player scrolls, new lines move the view only as long as there are no more than these.
    size_t _linesThatMove = 0;

private:
    void OnUpdateChatTextSlot(SceneObject& slot, int slotIndex, int line);
    void ShowNewest();

    struct chatSlotData {
        std::string chatText;
        float textalpha;
        size_t nameLength;
    };
    std::deque<chatSlotData> _chatTextSlotList; // the newest first
    Ref<RowList> _chatTextWrapContent;
    Ref<ScrollArea> _chatTextScrollview;
    Ref<Label> _tempUilabel; // breaks the lines
};
