/*
 * Keeps the player's mail as the game server reports it: conversations with their partners,
 * presents, and invitations with their replies. Requests go out from here, and the answers come
 * back through the methods that the header lists as told by the server; these change the lists and
 * counts and then fire events for whoever displays them. Initialize takes over the counts and
 * starts the first loads. Partners and older messages come in pages, and a ListLoad for each keeps
 * a second request from going out while one is pending. Invitations and replies wait in queues
 * from which one popup at a time is opened.
 */
#include "social/MailBoxManager.h"

#include <algorithm>

#include "base/text/CleanText.h"
#include "client/GameClient.h"
#include "client/TapRequests.h"
#include "client/player/MyUserData.h"
#include "engine/basics/Text.h"
#include "protocol/FriendMessages.h"
#include "protocol/ResultCode.h"
#include "social/FriendListData.h"
#include "ui/UIManager.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/FriendPopupData.h"

template class SingletonComponent<MailBoxManager>;

static constexpr uint64_t kPokerTeam = 11301010105; // writes to all players and is nobody's friend
static constexpr double kInvitationsTimeout = 3; // seconds

static std::string MessageText(const Struct::Text& text)
{
    return CleanText(text.value_or(""), 500, LineBreaks::Stay); // as many letters as the field takes
}

// Keeps the list ascending by MailBoxIndex, which the binary search and the merge both need, so
// the new messages must come in ascending order too. With 10, 20, 30 held, adding 15 and 20
// appends only 15, and the merge gives 10, 15, 20, 30.
void MessageDataList::Add(std::vector<MessageData> messages)
{
    const auto held = ptrdiff_t(MessageInfoList.size());
    const auto isHeld = [&](const MessageData& message) {
        // Only the first held entries are searched, since those appended behind them may break the
        // order. The iterators are taken anew at each call because push_back can move the storage.
        return std::ranges::binary_search(MessageInfoList.begin(), MessageInfoList.begin() + held, message.MailBoxIndex,
            {}, &MessageData::MailBoxIndex);
    };
    for (MessageData& message : messages) {
        if (!isHeld(message))
            MessageInfoList.push_back(std::move(message));
    }
    std::ranges::inplace_merge(MessageInfoList, MessageInfoList.begin() + held, {}, &MessageData::MailBoxIndex);
}

// The mail belongs to the player who logged in.
void MailBoxManager::OnCreated() { MyUserData::Instance()->onClear.Add(this, &MailBoxManager::Clear); }

void MailBoxManager::Clear()
{
    _InviteFriendReplyList.clear();
    _InviteFriendList.clear();
    _MessageMailUserInfoList.clear();
    _MessageDataList.clear();
    _PresentMailInfoList.clear();
    // The paging state has to go with the lists: with _toldUsers left standing, the next login
    // would ask for partners from the middle on.
    _isLastUserLoad = false;
    _usersLoad = _olderLoad = _presentsLoad = {};
    _toldUsers = 0;
    onUpdateUsers();
    onUpdatePresents();
}

void MailBoxManager::Initialize(const Notify::MailBoxInfo& data)
{
    // The values are assigned by position, so they must follow the order of the fields in
    // MailBoxInfo.
    _mailBoxInfo = { data.NewInviteFriendMailCount, data.NewInviteFriendReplyMailCount, data.NewMessageMailCount,
        data.NewPostalMailCount, data.TotalNewCount };
    if (data.NewInviteFriendReplyMailCount > 0) {
        GameClient::Instance()->SendPacket(Request::LoadInviteFriendReplyMail());
        LogWriter::WriteDebugAll("sendLoadInviteFriendReplyMail");
    }
    onUpdateMailBoxInfo();
    LoadMoreUsers();
    LoadPresents();
}

// --- counts

void MailBoxManager::SetMailInfoCount()
{
    // Added up as int, because three int16_t counts can exceed the field: 20000 and 20000 give
    // 40000, which is stored as 32767.
    const int sum =
        _mailBoxInfo.NewInviteFriendMailCount + _mailBoxInfo.NewMessageMailCount + _mailBoxInfo.NewPostalMailCount;
    _mailBoxInfo.TotalNewCount = int16_t(std::clamp(sum, 0, INT16_MAX));
}

void MailBoxManager::SetNewMessagesSeen()
{
    // The event is fired only if there was something to reset, so repeated calls cause no needless
    // updates.
    if (std::exchange(_mailBoxInfo.NewMessageMailCount, 0) != 0)
        onUpdateMailBoxInfo();
}

// Stops at zero, so 2 lowered by 5 gives 0, and fires the event even when the count stays the
// same.
void MailBoxManager::Lower(int16_t& count, int16_t by)
{
    count = std::max<int16_t>(int16_t(count - by), 0);
    onUpdateMailBoxInfo();
}

// --- conversations

const MailBoxManager::User* MailBoxManager::getMailUserInfo(uint64_t uniqueID) const
{
    const auto found = std::ranges::find(_MessageMailUserInfoList, uniqueID, &User::OtherUniqueID);
    return found == _MessageMailUserInfoList.end() ? nullptr : &*found;
}

const MailBoxManager::User* MailBoxManager::currentUser() const
{
    // If nobody is selected, or the selected one has left the list, the first partner stands in;
    // with an empty list the result is null.
    const User* const selected = getMailUserInfo(_selectedUser);
    return selected || _MessageMailUserInfoList.empty() ? selected : &_MessageMailUserInfoList.front();
}

void MailBoxManager::SelectUser(uint64_t uniqueID)
{
    _selectedUser = uniqueID;
    // A page of older messages still pending for the previous partner must not block loading for
    // this one.
    _olderLoad = {};
    for (User& user : _MessageMailUserInfoList) {
        if (user.OtherUniqueID == uniqueID)
            user.NewMessageMailCount = 0;
    }
    LoadMessageMail(uniqueID, 0);
    onUpdateUsers();
    onUpdateMessages(uniqueID, true);
}

bool MailBoxManager::StartConversation(uint64_t uniqueID)
{
    // A copy, since the erase below would invalidate a pointer into the list. A friend without a
    // conversation gets an entry made from his friend data, with no mail index and nothing new.
    User user;
    if (const User* const partner = getMailUserInfo(uniqueID))
        user = *partner;
    else if (const Struct::FriendInfo* const info = FriendListData::Instance()->getFriendInfo(uniqueID))
        user = { 0, uniqueID, info->AccountName, info->AvatarType, info->AvatarUrl, 0 };
    else
        return false;
    std::erase_if(_MessageMailUserInfoList, [&](const User& one) { return one.OtherUniqueID == uniqueID; });
    _MessageMailUserInfoList.insert(_MessageMailUserInfoList.begin(), user);
    SelectUser(uniqueID);
    return true;
}

void MailBoxManager::LoadMoreUsers()
{
    if (_isLastUserLoad || _usersLoad.IsAsked())
        return;
    // _toldUsers tells the server how many partners it has already sent: after a page of 20, the
    // next request carries 20.
    _usersLoad.Ask();
    GameClient::Instance()->SendPacket(Request::LoadMessageMailUserList { _toldUsers });
    LogWriter::WriteDebugAll("SendLoadMessageMailUserList");
}

void MailBoxManager::LoadMessageMailUserList(const Struct::List<User>& list)
{
    // An empty page is the sign that there are no more, and it stops LoadMoreUsers from then on.
    _isLastUserLoad = list.size() == 0;
    // Has to be read before End changes the load's state. A page that wasn't awaited must neither
    // advance _toldUsers nor lower the count a second time.
    const bool isNext = _usersLoad.IsAwaited(); // or it is a page that had to be asked for twice
    if (isNext)
        _toldUsers += int32_t(list.size());
    _usersLoad.End(true);
    const size_t held = _MessageMailUserInfoList.size();
    for (const User& user : list) {
        const uint64_t uid = user.OtherUniqueID;
        const bool isWelcome = uid == kPokerTeam || FriendListData::Instance()->isFriend(uid);
        if (isWelcome && !getMailUserInfo(uid))
            _MessageMailUserInfoList.push_back(user);
        // With 7 new messages counted, 2 of them from somebody who is no friend any more, 5
        // remain.
        if (!isWelcome && isNext) // nor can he read what is new
            Lower(_mailBoxInfo.NewMessageMailCount, user.NewMessageMailCount);
    }
    // Without this the list would seem to end at a page full of strangers. The repetition ends at
    // the latest with the empty page, since _isLastUserLoad then makes the call return.
    if (_MessageMailUserInfoList.size() == held)
        LoadMoreUsers(); // none of these may be shown
    onUpdateUsers();
}

const MessageDataList* MailBoxManager::getMessages(uint64_t uniqueID) const
{
    const auto found = std::ranges::find(_MessageDataList, uniqueID, &MessageDataList::MessageUniqueID);
    return found == _MessageDataList.end() ? nullptr : &*found;
}

// Creates the conversation if there is none. The reference is good only until another conversation
// is added or removed, as the vector may move its elements.
MessageDataList& MailBoxManager::Conversation(uint64_t uniqueID)
{
    const auto found = std::ranges::find(_MessageDataList, uniqueID, &MessageDataList::MessageUniqueID);
    return found != _MessageDataList.end() ? *found : _MessageDataList.emplace_back(MessageDataList { uniqueID });
}

void MailBoxManager::LoadMessageMail(uint64_t uniqueId, uint64_t boxIndex)
{
    GameClient::Instance()->SendPacket(Request::LoadMessageMail { uniqueId, boxIndex });
    LogWriter::WriteDebugAll("LoadMessageMail boxindex " + std::to_string(boxIndex));
}

void MailBoxManager::LoadOlderMessages(uint64_t uniqueId)
{
    const MessageDataList* const messages = getMessages(uniqueId);
    if (_olderLoad.IsAsked() || !messages || messages->IsMaxDataLoadComplete || messages->MessageInfoList.empty())
        return;
    _olderLoad.Ask();
    // The first message held is the oldest, so its index asks for the page just before it.
    LoadMessageMail(uniqueId, messages->MessageInfoList.front().MailBoxIndex);
}

void MailBoxManager::SetLoadMessageMail(const Response::LoadMessageMail& data)
{
    // Reset before the result is looked at, so that after a refusal the player can ask for older
    // messages again.
    _olderLoad = {};
    if (data.Result != int16_t(ResultCode::Success))
        return;
    const uint64_t uid = data.MessageUniqueID;
    // Must be asked before Conversation creates the entry, or no conversation would count as new.
    // It decides whether the view starts from the newest message or stays where the player reads.
    const bool isNew = !getMessages(uid);
    MessageDataList& conversation = Conversation(uid);
    if (data.MessageMailInfoList.size() == 0) {
        conversation.IsMaxDataLoadComplete = true;
    } else {
        std::vector<MessageData> page;
        // The partner's id tells the two sides apart: whatever he didn't send was written by the
        // player.
        for (const Struct::MessageMailInfo& mail : data.MessageMailInfoList) {
            page.push_back({ mail.MailBoxIndex, MessageText(mail.Message), mail.SenderUniqueID != uid,
                mail.SendTime.value_or("") });
        }
        conversation.Add(std::move(page));
    }
    onUpdateMessages(uid, isNew);
}

void MailBoxManager::SetSendMessageMail(const Response::SendMessageMail& data)
{
    // A message of the player's own is entered only here, with the index and time that the server
    // gave it.
    Conversation(data.RecvUniqueID)
        .Add({ { data.MailBoxIndex, MessageText(data.Message), true, data.SendTime.value_or("") } });
    onUpdateMessages(data.RecvUniqueID, true);
}

void MailBoxManager::SetNewMessageMailInfo(const Struct::MessageMailAllInfo& mail)
{
    const uint64_t uid = mail.SenderUniqueID;
    // Fixes the choice before the list is reordered. If nobody is selected and A stands first, A
    // is being read; without this, a message from C would put C first and switch the player over
    // to him.
    if (const User* const current = currentUser())
        _selectedUser = current->OtherUniqueID;
    // Points into the list, so the count is taken from it before the erase below. A sender with 2
    // new messages goes on with 3, one without an entry starts at 1.
    const User* const before = getMailUserInfo(uid);
    const User sender { mail.MailBoxIndex, uid, mail.AccountName, mail.AvatarType, mail.AvatarUrl,
        int16_t(before ? before->NewMessageMailCount + 1 : 1) };
    std::erase_if(_MessageMailUserInfoList, [&](const User& user) { return user.OtherUniqueID == uid; });
    _MessageMailUserInfoList.insert(_MessageMailUserInfoList.begin(), sender);
    Conversation(uid).Add({ { mail.MailBoxIndex, MessageText(mail.Message), false, mail.SendTime.value_or("") } });
    ++_mailBoxInfo.NewMessageMailCount;
    onUpdateMailBoxInfo();
    onUpdateUsers();
    onUpdateMessages(uid, true);
}

void MailBoxManager::DeleteMessageUser(uint64_t uniqueID)
{
    std::erase_if(_MessageMailUserInfoList, [&](const User& user) { return user.OtherUniqueID == uniqueID; });
    std::erase_if(_MessageDataList, [&](const MessageDataList& one) { return one.MessageUniqueID == uniqueID; });
    _toldUsers = std::max(_toldUsers - 1, 0); // the server counts without him; one too few only repeats somebody
    onUpdateUsers();
}

// --- presents

void MailBoxManager::LoadMissingPresents()
{
    if (int(_PresentMailInfoList.size()) < _mailBoxInfo.NewPostalMailCount || _presentsLoad.HasFailed())
        LoadPresents();
}

void MailBoxManager::LoadPresents()
{
    _presentsLoad.Ask();
    GameClient::Instance()->SendPacket(Request::LoadPostalMail());
    LogWriter::WriteDebugAll("SendLoadPresentMail");
}

void MailBoxManager::SetPresentMail(const Response::LoadPostalMail& data)
{
    _presentsLoad.End(true);
    // The answer replaces the whole list, so loading again doubles nothing.
    _PresentMailInfoList.assign(data.PostalMailInfoList.begin(), data.PostalMailInfoList.end());
    onUpdatePresents();
}

void MailBoxManager::deletePresentMail(uint64_t mailItemIndex)
{
    const size_t removed = std::erase_if(_PresentMailInfoList,
        [&](const Struct::PostalMailInfo& present) { return present.MailItemIndex == mailItemIndex; });
    // A present that isn't held leaves the count alone, so being told twice of the same one lowers
    // it once.
    if (removed == 0)
        return;
    Lower(_mailBoxInfo.NewPostalMailCount);
    onUpdatePresents();
}

void MailBoxManager::SetNewPostalMailInfo(const Struct::PostalMailInfo& mail)
{
    // List and count grow together; otherwise LoadMissingPresents would go by a wrong difference.
    _PresentMailInfoList.push_back(mail);
    ++_mailBoxInfo.NewPostalMailCount;
    onUpdateMailBoxInfo();
    onUpdatePresents();
}

void MailBoxManager::SendFreeChip(uint64_t uniqueID, Delegate<ResultCode> onFailed)
{
    TapRequests::Send(Request::SendFreeChip { uniqueID }, { .OnFailed = std::move(onFailed) });
    LogWriter::WriteDebugAll("SendFreeChip");
}

// --- invitations

void MailBoxManager::SendLoadInviteFriendMail()
{
    TapRequests::Send(Request::LoadInviteFriendMail(),
        { .OnFailed = [](ResultCode) { UIManager::Instance()->OpenPopupCommon(FriendPopupData {}); },
            .IsSilenceTold = false,
            .Timeout = kInvitationsTimeout,
            .HasLoadingSign = true });
    LogWriter::WriteDebugAll("SendLoadInviteFriendMail");
}

void MailBoxManager::AddNewInviteFriendMailInfo()
{
    ++_mailBoxInfo.NewInviteFriendMailCount;
    onUpdateMailBoxInfo();
}

// He is marked at once: the server makes him a friend right after this.
void MailBoxManager::KeepReply(const Struct::InviteFriendReplyMailInfo& reply)
{
    FriendListData::Instance()->addNewFriend(reply.SenderUniqueID);
    _InviteFriendReplyList.push_back(reply);
}

void MailBoxManager::AddNewInviteFriendReplyMailInfo(const Struct::InviteFriendReplyMailInfo& mailInfo)
{
    // Kept before the popup is checked, so that a reply arriving while a notice is open stays in
    // the queue.
    KeepReply(mailInfo);
    // The notice that is open asks for the next one when it closes.
    if (!UIManager::Instance()->IsOpenedPopupCommon(PopupType::FriendAddConfirm, true))
        AlarmInviteFriendReply();
}

// Without any, the counted ones are gone, and the player who asked for them gets his friends.
void MailBoxManager::LoadInviteFriendMail(const Struct::List<Struct::InviteFriendMailInfo>& list)
{
    _InviteFriendList.assign(list.begin(), list.end());
    // The number of invitations that came replaces the earlier count. With 3 of them,
    // AlarmInviteFriend shows the first at once and lowers the count to 2, while two wait in the
    // queue.
    _mailBoxInfo.NewInviteFriendMailCount = int16_t(list.size());
    onUpdateMailBoxInfo();
    if (_InviteFriendList.empty())
        UIManager::Instance()->OpenPopupCommon(FriendPopupData {});
    else
        AlarmInviteFriend();
}

void MailBoxManager::LoadInviteFriendReplyMail(const Struct::List<Struct::InviteFriendReplyMailInfo>& list)
{
    if (list.size() == 0)
        return; // one that has come meanwhile is yet to be shown
    // The list from the server takes the place of the queue, so replies that were waiting in it
    // are not shown twice.
    _InviteFriendReplyList.clear();
    for (const Struct::InviteFriendReplyMailInfo& reply : list)
        KeepReply(reply);
    AlarmInviteFriendReply();
}

void MailBoxManager::AlarmInviteFriend()
{
    if (_InviteFriendList.empty())
        return;
    // Copied and removed before the popup opens: a reference would be invalid after the erase, and
    // the next call finds the following invitation in front.
    const Struct::InviteFriendMailInfo invitation = _InviteFriendList.front();
    _InviteFriendList.erase(_InviteFriendList.begin());
    UIManager::Instance()->OpenPopupCommon(FriendYesNoPopupData { FriendYesNoPopupType::AddFriendRequest,
        PlayerName(invitation.AccountName.value_or("")), invitation.SenderUniqueID, invitation.MailBoxIndex,
        AvatarType(invitation.AvatarType), invitation.AvatarUrl.value_or("") });
    Lower(_mailBoxInfo.NewInviteFriendMailCount);
}

void MailBoxManager::AlarmInviteFriendReply()
{
    if (_InviteFriendReplyList.empty())
        return;
    // Taken off the queue as above, so each call shows one reply and an empty queue opens nothing.
    const Struct::InviteFriendReplyMailInfo reply = _InviteFriendReplyList.front();
    _InviteFriendReplyList.erase(_InviteFriendReplyList.begin());
    UIManager::Instance()->OpenPopupCommon(FriendAddConfirmPopupData { PlayerName(reply.AccountName.value_or("")) });
}
