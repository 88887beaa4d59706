#pragma once
#include <string>

#include "engine/core/Component.h"
#include "table/model/HoldemUIEvent.h"

class ITableUI;

// How a line of the play log looks.
enum class PlayLogType {
    type1, // check and fold
    type2, // actions with an amount
    type3 // rounds, cards, results
};

// A table's chat window as its view knows it: the component on the view's child "chat".
class ITableChat : public Component {
public:
    virtual void Init(ITableUI* tableUI) = 0;
    virtual void OnOpenWindow() = 0;
    virtual void OnCloseWindow() = 0;
    virtual bool IsWindowOpen() const = 0;
    virtual void AddChatMessage(const ChatMessageData& message, float textAlpha) = 0;
    virtual void AddPlayLogText(const std::string& text, PlayLogType type) = 0;
};
