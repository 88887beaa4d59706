/*
 * Shows the users with whom the player writes, the messages of the current one and a field for the
 * next message. MailBoxManager holds users, messages, drafts and the current user; its events lead
 * to RefreshView, SetMessageList and ShowDraft. _shownUser is the conversation on screen, which
 * may trail the manager's current user until ShowConversation brings the two together. While the
 * pop-up is out of view, updates set _isBehind, and OnFrame catches up later. A message goes out
 * through the outbox, which can put it back into its draft through GiveBack.
 */
#include "social/mailbox/messageList.h"

#include "client/TapRequests.h"
#include "client/player/MyUserData.h"
#include "engine/basics/Text.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Button.h"
#include "engine/view/Label.h"
#include "engine/view/RowList.h"
#include "engine/view/ScrollArea.h"
#include "engine/view/TextField.h"
#include "social/mailbox/message.h"
#include "social/mailbox/messageUser.h"
#include "ui/UIManager.h"
#include "ui/popup/IPopup.h"
#include "ui/widget/UIWrapContentEx.h"

static constexpr int kNearOldest = 10; // messages from the oldest one, when older ones are asked for

void messageList::Describe(ComponentInfo& info)
{
    info.Handler("SendMsg", &messageList::SendMsg);
    info.Handler("OnDeleteMessage", &messageList::OnDeleteMessage);
}

static bool Send(const Outbox::Line& line, UntilAnswered until)
{
    const bool isSent = TapRequests::Send(Request::SendMessageMail { line.To, line.Text }, std::move(until));
    if (isSent)
        LogWriter::WriteDebugAll("SendMessage send UniqueID: " + std::to_string(line.To));
    return isSent;
}

void messageList::OnCreated()
{
    _userListWrapContent = FindPart<RowList>("userlist/startPos");
    _messageScrollview = FindPart<ScrollArea>("messagelist");
    _messageListWrapContent = FindPart<UIWrapContentEx>("messagelist/startPos");
    _inPutTextLabel = FindPart<TextField>("input/Label");
    _messageChkUILabel = FindPart<Label>("messageUilabel");
    _explain = FindPart<ListNote>("explain");
    _popup = Object().GetComponentAbove<IPopup>();
    // The resting place of the scroll view: a conversation opens here, and a lower Y means that
    // the player has moved away from the newest message.
    _initScrollViewPos = _messageScrollview->Object().LocalPosition();

    _userListWrapContent->FillRow.Add(this, &messageList::OnUpdateUserSlot);
    _userListWrapContent->IdOf = [](int index) { // letters come while he is about to tap
        return MailBoxManager::Instance()->users()[size_t(index)].OtherUniqueID;
    };
    _messageListWrapContent->onAdded.Add(this, &messageList::OnAddedMessageSlot);
    _messageScrollview->SetOnGlide([this] { chkMessageViewList(); });
    _inPutTextLabel->Submitted.Add(this, &messageList::SendMsg);
    _inPutTextLabel->Changed.Add(this, &messageList::OnTyped);
    // Gives the send button its first state. _writing is still { 0, 0 } here, so the text is
    // stored as a draft to nobody.
    OnTyped();
    _outbox.Init(this, Send, [this](const Outbox::Line& line) { GiveBack(line); });
    MailBoxManager& mail = *MailBoxManager::Instance();
    mail.onUpdateUsers.Add(this, &messageList::RefreshView);
    mail.onUpdateMessages.Add(this, &messageList::SetMessageList);
    mail.onUpdateDrafts.Add(this, &messageList::ShowDraft); // he may go on at another table
}

void messageList::OnShown()
{
    // Zero stands for nobody, so RefreshView takes the current user for a new one and
    // ShowConversation starts afresh, even if he was shown before.
    _shownUser = 0;
    RefreshView();
    MailBoxManager& mail = *MailBoxManager::Instance();
    mail.SetNewMessagesSeen();
    if (mail.users().empty()) // they may not have come
        mail.LoadMoreUsers();
}

void messageList::OnFrame()
{
    MailBoxManager& mail = *MailBoxManager::Instance();
    _explain->Show(mail.users().empty(), mail.usersLoad());
    if (!_isBehind || !_popup->IsInView())
        return;
    // Cleared first, because RefreshView asks CanFollow, which refuses while the flag is set.
    _isBehind = false;
    // The shown user may have left the list meanwhile; then RefreshView moves on to the current
    // one.
    if (mail.getMailUserInfo(_shownUser))
        mail.SelectUser(_shownUser); // the server learns that it was read
    else
        RefreshView();
}

// What comes while he plays elsewhere isn't read, and to whom he writes there isn't to whom he was writing here.
bool messageList::CanFollow()
{
    // Once set, the flag stays until OnFrame clears it, so an update that comes between the return
    // into view and that frame is held back too.
    _isBehind = _isBehind || !_popup->IsInView();
    return !_isBehind;
}

// --- with whom

void messageList::RefreshView()
{
    if (!IsActiveAndEnabled())
        return;
    const MailBoxManager& mail = *MailBoxManager::Instance();
    const int count = int(mail.users().size());
    for (const char* const part : { "delete", "input", "send" })
        FindPart(part)->SetActive(count > 0);
    _userListWrapContent->SetRange(0, count - 1);
    _userListWrapContent->Refill();
    // The conversation is drawn anew when the current user has changed or there is none; a mere
    // change in the list leaves the messages and their scroll position alone.
    const MailBoxManager::User* const user = mail.currentUser();
    if ((!user || user->OtherUniqueID != _shownUser) && CanFollow())
        ShowConversation(true);
}

void messageList::OnUpdateUserSlot(SceneObject& row, int, int index)
{
    MailBoxManager& mail = *MailBoxManager::Instance();
    const MailBoxManager::User& user = mail.users()[size_t(index)];
    // Filling the last row asks for more users, so the list grows as the player scrolls towards
    // its end.
    if (index == int(mail.users().size()) - 1)
        mail.LoadMoreUsers();
    row.GetComponent<messageUser>()->setMessageUserInfo(user, &user == mail.currentUser());
}

// --- what they wrote

void messageList::SetMessageList(uint64_t uniqueId, bool setInit)
{
    if (!IsActiveAndEnabled() || uniqueId != _shownUser || !CanFollow())
        return;
    MailBoxManager& mail = *MailBoxManager::Instance();
    mail.SetNewMessagesSeen();
    if (mail.currentUser() && mail.currentUser()->NewMessageMailCount > 0)
        mail.SelectUser(uniqueId); // the server learns that it was read
    else
        ShowConversation(setInit);
}

void messageList::ShowConversation(bool setInit)
{
    MailBoxManager& mail = *MailBoxManager::Instance();
    const MailBoxManager::User* const user = mail.currentUser();
    const uint64_t uid = user ? user->OtherUniqueID : 0;
    const MessageDataList* const conversation = mail.getMessages(uid);
    // The new user is stored before the steps below, so what they set off already finds him in
    // _shownUser. The slots measured for the old conversation are dropped.
    if (std::exchange(_shownUser, uid) != uid) {
        ChangeDraft(uid);
        _messageSlots.clear();
        // Without loaded messages, or with unread ones, the manager is asked first and this call
        // draws nothing.
        if (user && (!conversation || user->NewMessageMailCount > 0)) {
            mail.SelectUser(uid);
            return;
        }
    }
    _messageListWrapContent->maxCount = conversation ? int(conversation->MessageInfoList.size()) : 0;
    // Without setInit the bubbles are arranged where the player has scrolled to; otherwise the
    // view goes back to its resting place.
    if (!setInit) {
        _messageListWrapContent->WrapContent();
        return;
    }
    _messageScrollview->StopSpring();
    _messageScrollview->MoveTo(_initScrollViewPos);
    _messageListWrapContent->ResetContents();
}

const messageList::messageSlotData& messageList::Measure(const MessageData& message)
{
    // try_emplace leaves an existing slot as it is, so a message that comes into view again isn't
    // measured again. The label has to hold the wrapped text before PrintedSize is read.
    const auto [slot, isNew] = _messageSlots.try_emplace(message.MailBoxIndex);
    if (isNew) {
        const std::string text = _messageChkUILabel->Wrap(message.Message);
        _messageChkUILabel->SetText(text);
        const Vector2 size = _messageChkUILabel->PrintedSize();
        slot->second = { message.isMy, text, int(size.X), int(size.Y) };
    }
    return slot->second;
}

// Item 0 is the newest.
void messageList::OnAddedMessageSlot(SceneObject& bubble, int index)
{
    const MessageDataList* const conversation = MailBoxManager::Instance()->getMessages(_shownUser);
    if (!conversation || index >= int(conversation->MessageInfoList.size()))
        return;
    // The conversation is read from its end: of 3 messages, index 0 is the last in the list and
    // index 2 the first.
    bubble.GetComponent<message>()->SetMessage(Measure(*(conversation->MessageInfoList.rbegin() + index)));
    chkMessageViewList();
}

void messageList::chkMessageViewList()
{
    const auto& slots = _messageListWrapContent->slots();
    const bool isAwayFromNewest = _messageScrollview->Object().LocalPosition().Y < _initScrollViewPos.Y;
    // With maxIndex() at 49, older messages are asked for once the last slot has reached index 39.
    // At the resting place nothing is asked for, even if the conversation is short.
    if (isAwayFromNewest && !slots.empty()
        && slots.back().realIndex >= _messageListWrapContent->maxIndex() - kNearOldest)
        MailBoxManager::Instance()->LoadOlderMessages(_shownUser);
}

// --- what the player does

// What he was writing to somebody waits until he is back with him.
void messageList::ChangeDraft(uint64_t uid)
{
    // ShowDraft and OnTyped both use this key, so it must change first; otherwise the old user's
    // draft would appear in the new conversation.
    _writing = { MyUserData::Instance()->playerUid(), uid };
    ShowDraft();
}

void messageList::ShowDraft() { _inPutTextLabel->SetValue(MailBoxManager::Instance()->drafts[_writing]); }

void messageList::OnTyped()
{
    MailBoxManager& mail = *MailBoxManager::Instance();
    // Stored before the event, which comes back to ShowDraft and puts the stored text into the
    // field.
    mail.drafts[_writing] = _inPutTextLabel->Value();
    mail.onUpdateDrafts();
    FindPart<Button>("send")->SetEnabled(!Trim(_inPutTextLabel->ValueWhenLeft()).empty());
}

void messageList::SendMsg()
{
    const std::string text(Trim(_inPutTextLabel->Value()));
    if (text.empty() || _shownUser == 0)
        return;
    // Emptied before the line goes to the outbox, so a line that comes back at once isn't wiped
    // out again.
    _inPutTextLabel->SetValue("");
    _outbox.Send(_shownUser, text);
    UIManager::Instance()->PlayClickSFX();
}

// He may have gone on writing.
void messageList::GiveBack(const Outbox::Line& line)
{
    MailBoxManager& mail = *MailBoxManager::Instance();
    // The line carries its own sender and receiver, so it returns to the right draft even if
    // another conversation is open by now.
    std::string& draft = mail.drafts[{ line.From, line.To }];
    draft = line.Before(draft);
    mail.onUpdateDrafts();
}

// Then the next one stands where he was.
void messageList::OnDeleteMessage()
{
    if (_shownUser != 0
        && TapRequests::Send(Request::DeleteMessageMail { _shownUser }, { .Buttons = { FindPart<Button>("delete") } }))
        UIManager::Instance()->PlayClickSFX();
}
