/*
 * Declares the chat window that a table drives through ITableChat. The public handlers below the
 * overrides are bound by name in Describe, and whatever changes the view ends in changeView.
 */
#pragma once
#include "client/Outbox.h"
#include "table/model/ITableChat.h"

class Button;
class TextField;
class TweenPosition;
class chatlistUI;
class playLogUI;

// A table's chat window, which slides in from the side: what the players say, ready-made phrases, and the play log.
class TableChatControlUI : public ITableChat {
public:
    static void Describe(ComponentInfo& info);

    void Init(ITableUI* tableUI) override;
    void OnOpenWindow() override;
    void OnCloseWindow() override;
    // True from the start of the slide in until the start of the slide out, not until the window
    // is out of sight.
    bool IsWindowOpen() const override { return _isWindowOpen; }
    void AddChatMessage(const ChatMessageData& message, float textAlpha) override;
    void AddPlayLogText(const std::string& text, PlayLogType type) override;

    void OnSendChat();
    void OnQuickChatTextClick(Ref<SceneObject> entry);
    void OnInputClick() { OnChatTabClick(); }
    void OnChatTabClick();
    void OnQuickChatClick();
    void OnPlayLogTabClick();
    void Onchat();
    void tweenFinish();

private:
    enum class ChatWindowSubType { chat, quickChat, playLog };
    void changeView(ChatWindowSubType type);
    // For taps: changeView with the click sound. Closing calls changeView itself and stays silent.
    void Choose(ChatWindowSubType type);
    // The phrases pass no callback, as they have no outbox waiting for the answer.
    static bool Send(uint64_t table, const std::string& text, UntilAnswered until = {});

    Ref<ITableUI> _tableUI;
    Ref<Button> _chatButton, _logButton;
    Ref<SceneObject> _fullArea, _quickChatlistView;
    Ref<TweenPosition> _chatWindowtween;
    Ref<chatlistUI> _chatListView;
    Ref<playLogUI> _playLoglistView;
    Ref<TextField> _input;
    Outbox _outbox;
    bool _isWindowOpen = false;
};
