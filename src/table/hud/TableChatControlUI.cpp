/*
 * Runs the chat window of one table: its three views, its slide in and out, and the sending of
 * lines. Typed text goes from the input through the outbox to Send, while a ready-made phrase goes
 * to Send directly. Incoming chat and play log lines are handed to the two list components. Init
 * has to come first, since it finds the parts that the other methods use. Closing after a message
 * runs through the HUD's OnChat, the same switch that the chat button uses.
 */
#include "table/hud/TableChatControlUI.h"

#include "base/log/LogWriter.h"
#include "engine/basics/Text.h"
#include "engine/core/ComponentInfo.h"
#include "engine/core/Layers.h"
#include "engine/view/Button.h"
#include "engine/view/Label.h"
#include "engine/view/TextField.h"
#include "engine/view/Tweens.h"
#include "protocol/ChatMessages.h"
#include "table/hud/TableHudUI.h"
#include "table/hud/playLogUI.h"
#include "table/model/ITableUI.h"

// The names are those by which the window's template calls the methods, so they have to stay in
// step with it, spelling included.
void TableChatControlUI::Describe(ComponentInfo& info)
{
    info.Handler("OnSendChat", &TableChatControlUI::OnSendChat);
    info.Handler("OnQuickChatTextClick", &TableChatControlUI::OnQuickChatTextClick);
    info.Handler("OnInputClick", &TableChatControlUI::OnInputClick);
    info.Handler("OnChatTabClick", &TableChatControlUI::OnChatTabClick);
    info.Handler("OnQuickChatClick", &TableChatControlUI::OnQuickChatClick);
    info.Handler("OnPlayLogTabClick", &TableChatControlUI::OnPlayLogTabClick);
    info.Handler("Onchat", &TableChatControlUI::Onchat);
    info.Handler("tweenFinish", &TableChatControlUI::tweenFinish);
}

void TableChatControlUI::Init(ITableUI* tableUI)
{
    _tableUI = tableUI;
    _fullArea = FindPart("fullArea");
    _chatWindowtween = FindPart<TweenPosition>("clippingArea/chatwindow");
    FindPart("clippingArea")->SetLayer(Layers::kTablePopup); // above what events show there
    SceneObject& window = _chatWindowtween->Object();
    _chatButton = window.FindPart<Button>("tabMenu/chatButton");
    _logButton = window.FindPart<Button>("tabMenu/logButton");
    _chatListView = window.FindPart<chatlistUI>("viewList/chatlist");
    _quickChatlistView = window.FindPart("viewList/quickChatlist");
    _playLoglistView = window.FindPart<playLogUI>("viewList/playLoglist");
    _input = window.FindPart<TextField>("inputButton/Label");
    // Both lists must be ready before OnCloseWindow at the end, which switches the view and so
    // refreshes the chat list.
    _chatListView->Init();
    _playLoglistView->Init();
    // The outbox sends through the first function. With the second it gives a line back to the
    // input, joined with what stands there by now.
    _outbox.Init(
        this, [](const Outbox::Line& line, UntilAnswered until) { return Send(line.To, line.Text, std::move(until)); },
        [this](const Outbox::Line& line) { _input->SetValue(line.Before(_input->Value())); });
    // Begins in the closed state; the window itself is switched off when this first slide ends.
    OnCloseWindow();
}

// --- the window

void TableChatControlUI::OnOpenWindow()
{
    _isWindowOpen = true;
    _fullArea->SetActive(true);
    // tweenFinish switched it off after the last closing, so it has to be on again before it
    // slides.
    _chatWindowtween->Object().SetActive(true);
    _chatWindowtween->PlayReverse(); // its end is out of sight
}

void TableChatControlUI::OnCloseWindow()
{
    changeView(ChatWindowSubType::chat);
    // Set before the slide starts, because tweenFinish reads it to learn which way the window
    // went.
    _isWindowOpen = false;
    _fullArea->SetActive(false);
    _chatWindowtween->PlayForward();
}

void TableChatControlUI::tweenFinish()
{
    // Runs after either slide. If the window was opened again while it slid out, the flag is true
    // by now and it stays on.
    if (!_isWindowOpen)
        _chatWindowtween->Object().SetActive(false);
    changeView(ChatWindowSubType::chat);
}

// Goes through the HUD rather than OnCloseWindow, so that the shop button hidden by the open
// window returns. OnChat also plays the click, which is why the senders below don't.
void TableChatControlUI::Onchat() { UIManager::Instance()->tableHudUI->OnChat(); }

void TableChatControlUI::changeView(ChatWindowSubType type)
{
    // The phrases count as part of the chat tab: with them in view, as with the chat, only the
    // log's tab can be pressed. The way from them back to the chat is a click on the input.
    _chatButton->SetEnabled(type == ChatWindowSubType::playLog);
    _logButton->SetEnabled(type != ChatWindowSubType::playLog);
    _chatListView->Object().SetActive(type == ChatWindowSubType::chat);
    _quickChatlistView->SetActive(type == ChatWindowSubType::quickChat);
    _playLoglistView->Object().SetActive(type == ChatWindowSubType::playLog);
    // Comes after the switching above, as a list that was hidden has to be filled anew. The
    // phrases are fixed and need nothing.
    if (type == ChatWindowSubType::chat)
        _chatListView->refreshView();
    else if (type == ChatWindowSubType::playLog)
        _playLoglistView->refreshView();
}

void TableChatControlUI::Choose(ChatWindowSubType type)
{
    changeView(type);
    UIManager::Instance()->PlayClickSFX();
}

void TableChatControlUI::OnChatTabClick() { Choose(ChatWindowSubType::chat); }
void TableChatControlUI::OnQuickChatClick() { Choose(ChatWindowSubType::quickChat); }
void TableChatControlUI::OnPlayLogTabClick() { Choose(ChatWindowSubType::playLog); }

// --- sending

// The line comes back from the server, as everybody's.
bool TableChatControlUI::Send(uint64_t table, const std::string& text, UntilAnswered until)
{
    // False means that the request wasn't taken, and the callers then leave the window open.
    if (!TapRequests::Send(Request::SendChat { .Param = std::to_string(table), .Message = text }, std::move(until)))
        return false;
    LogWriter::WriteDebugAll("SendChat send tableNumber:{}message:{}", table, text);
    return true;
}

void TableChatControlUI::OnSendChat()
{
    // A line of nothing but blanks is dropped here, and the window stays as it is.
    const std::string text(Trim(_input->Value()));
    if (text.empty())
        return;
    // Must be emptied before the sending: a line that fails at once is put back into the input,
    // and emptying it afterwards would lose it.
    _input->SetValue("");
    // The table's number goes along with the line, so a later attempt still reaches the table it
    // was written for.
    _outbox.Send(_tableUI->GetTableData()->tableNumber(), text);
    if (_input->Value().empty()) // or it couldn't be sent
        Onchat(); // closes
}

void TableChatControlUI::OnQuickChatTextClick(Ref<SceneObject> entry)
{
    if (Send(_tableUI->GetTableData()->tableNumber(), entry->FindPart<Label>("Label")->Text()))
        Onchat();
}

// --- lines

void TableChatControlUI::AddChatMessage(const ChatMessageData& message, float textAlpha)
{
    const std::string speaker = "[" + message.SenderName + "]";
    // The length counts the brackets too: for "[Ann] hello" it is 5, and the whole "[Ann]" gets
    // the speaker's colour.
    _chatListView->AddChatText(speaker + " " + message.ChatMessage, textAlpha, speaker.size());
}

void TableChatControlUI::AddPlayLogText(const std::string& text, PlayLogType type)
{
    // The type only decides how opaque the line is; no name is passed, so nothing in it is tinted.
    _playLoglistView->addPlaylogSlotText(text, type);
}
