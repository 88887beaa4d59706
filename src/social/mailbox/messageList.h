#pragma once
#include <unordered_map>

#include "client/ListNote.h"
#include "client/Outbox.h"
#include "engine/core/Maths.h"
#include "social/MailBoxManager.h"
#include "social/friends/IFriendPage.h"

class IPopup;
class Label;
class RowList;
class ScrollArea;
class TextField;
class UIWrapContentEx;

// The player's conversations: left with whom, right the chosen one, the newest message at the bottom. Older ones are
// loaded as he comes near to them.
class messageList : public IFriendPage {
public:
    static void Describe(ComponentInfo& info);
    void OnShown() override;

    // How a message is laid out; each is measured once.
    struct messageSlotData {
        bool isMyMessage = false;
        std::string messageText; // with its line breaks
        int labelWidth = 0, labelHeight = 0;
    };

    void SendMsg();
    void OnDeleteMessage();

private:
    void OnCreated() override;
    void OnFrame() override;
    bool CanFollow();
    void RefreshView();
    void OnTyped();
    void ChangeDraft(uint64_t uid);
    void ShowDraft();
    void GiveBack(const Outbox::Line& line);
    void SetMessageList(uint64_t uniqueId, bool setInit);
    void ShowConversation(bool setInit);
    void OnUpdateUserSlot(SceneObject& row, int number, int index);
    void OnAddedMessageSlot(SceneObject& bubble, int index);
    void chkMessageViewList();
    const messageSlotData& Measure(const MessageData& message);

    Ref<IPopup> _popup;
    Ref<RowList> _userListWrapContent;
    Ref<ScrollArea> _messageScrollview;
    Ref<UIWrapContentEx> _messageListWrapContent;
    Ref<TextField> _inPutTextLabel;
    Ref<Label> _messageChkUILabel; // breaks and measures texts
    Ref<ListNote> _explain; // instead of conversations
    Vector3 _initScrollViewPos;
    uint64_t _shownUser = 0;
    bool _isBehind = false; // something has changed while the player looked elsewhere
    std::pair<uint64_t, uint64_t> _writing; // the player and to whom
    Outbox _outbox;
    std::unordered_map<uint64_t, messageSlotData> _messageSlots; // by their numbers in the mailbox
};
