/*
 * Keeps the latest chat lines and lends them to the rows of a scrolling list. AddChatText breaks a
 * message into lines and stores them; refreshView sets the range, and the list asks
 * OnUpdateChatTextSlot to fill each row. Init must run first.
 */
#include "table/hud/chatlistUI.h"

#include "engine/basics/Text.h"
#include "engine/view/Label.h"
#include "engine/view/RowList.h"
#include "engine/view/ScrollArea.h"

static constexpr size_t kMostLines = 71;
static constexpr Colour kSpeaker = Colour::Hex(0xFFB72E);

void chatlistUI::Init()
{
    _chatTextScrollview = Object().GetComponent<ScrollArea>();
    _chatTextWrapContent = FindPart<RowList>("startPos");
    _chatTextWrapContent->FillRow.Add(this, &chatlistUI::OnUpdateChatTextSlot);
    // The first row's label does the wrapping, so at least one row has to exist.
    _tempUilabel = _chatTextWrapContent->Object().Children().front()->GetComponent<Label>();
}

void chatlistUI::AddChatText(const std::string& text, float textalpha, size_t nameLength)
{
    const std::string wrapped = _tempUilabel->Wrap(text);
    for (const std::string_view line : SplitKeepingEmpty(wrapped, "\n")) {
        // Counts wrapped lines, not messages; the oldest goes.
        if (_chatTextSlotList.size() == kMostLines)
            _chatTextSlotList.pop_back();
        // Only a message's first line keeps the name: with length 5 and two lines, they get 5 and
        // 0.
        _chatTextSlotList.push_front({ std::string(line), textalpha, std::exchange(nameLength, 0) });
    }
    refreshView();
}

void chatlistUI::refreshView()
{
    _chatTextWrapContent->SetRange(0, int(_chatTextSlotList.size()) - 1);
    // With a limit of 0, a dragged chat stays put once it has a line.
    if (!_chatTextScrollview->IsDragged() || _chatTextSlotList.size() <= _linesThatMove)
        ShowNewest();
}

void chatlistUI::ShowNewest()
{
    _chatTextWrapContent->Refill();
    _chatTextScrollview->StopSpring();
    _chatTextScrollview->GoTo(1, 1);
}

void chatlistUI::OnUpdateChatTextSlot(SceneObject& slot, int, int line)
{
    // Rows beyond the stored lines are hidden.
    const bool isThere = line >= 0 && size_t(line) < _chatTextSlotList.size();
    slot.SetActive(isThere);
    if (!isThere)
        return;
    Label& label = *slot.GetComponent<Label>();
    const chatSlotData& data = _chatTextSlotList[size_t(line)];
    label.SetText(data.chatText);
    label.SetAlpha(data.textalpha);
    label.TintStart(data.nameLength, kSpeaker);
}
