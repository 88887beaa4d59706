#pragma once
#include <map>
#include <vector>

#include "base/shared/SingletonComponent.h"
#include "client/ListLoad.h"
#include "protocol/MailMessages.h"
#include "protocol/ResultCode.h"

// How much new mail there is, by its kind.
struct MailBoxInfo {
    int16_t NewInviteFriendMailCount = 0; // received, not answered
    int16_t NewInviteFriendReplyMailCount = 0; // friends who have accepted
    int16_t NewMessageMailCount = 0;
    int16_t NewPostalMailCount = 0; // presents not yet claimed
    int16_t TotalNewCount = 0; // for the badge in the main menu
};

struct MessageData {
    uint64_t MailBoxIndex = 0; // the greater, the later
    std::string Message;
    bool isMy = false; // written by the player
    std::string SendTime;
};

// What the player and another one have written to each other.
struct MessageDataList {
    uint64_t MessageUniqueID = 0; // the other one's user id
    std::vector<MessageData> MessageInfoList; // the oldest first
    bool IsMaxDataLoadComplete = false; // the server has no older ones

    void Add(std::vector<MessageData> messages); // those that are held already are left out
};

// The player's mailbox on the game server: conversations, presents, and who wants to be a friend.
class MailBoxManager : public SingletonComponent<MailBoxManager> {
public:
    MailBoxInfo _mailBoxInfo;
    Event<> onUpdateMailBoxInfo; // a count has changed
    // Counts what the badge shows: all but the replies.
    void SetMailInfoCount();
    void SetNewMessagesSeen();

    // --- conversations
    using User = Struct::MessageMailUserInfo;
    const std::vector<User>& users() const { return _MessageMailUserInfoList; } // the latest first
    Event<> onUpdateUsers; // others, in another order, or with other counts
    const User* getMailUserInfo(uint64_t uniqueID) const; // none without a conversation
    // Whose conversation the player reads. It stays the same while others write; at first it is the latest.
    const User* currentUser() const;
    void SelectUser(uint64_t uniqueID);
    void LoadMoreUsers(); // the server tells them page by page
    const ListLoad& usersLoad() const { return _usersLoad; }
    // Puts a partner or friend first and selects him; false for anybody else.
    bool StartConversation(uint64_t uniqueID);

    const MessageDataList* getMessages(uint64_t uniqueID) const; // none until they are loaded
    // Whose messages; whether to show them from the newest on, or to stay where the player reads.
    Event<uint64_t, bool> onUpdateMessages;
    // Those before an index, or the newest ones for 0, which then count as read.
    void LoadMessageMail(uint64_t uniqueId, uint64_t boxIndex);
    void LoadOlderMessages(uint64_t uniqueId); // one page at a time

    // What he was writing, by his own id and his partner's. It outlives the table at which he wrote.
    std::map<std::pair<uint64_t, uint64_t>, std::string> drafts;
    Event<> onUpdateDrafts;

    // --- presents
    const std::vector<Struct::PostalMailInfo>& presents() const { return _PresentMailInfoList; }
    Event<> onUpdatePresents;
    void LoadMissingPresents(); // when fewer are held than are counted, or they didn't come
    const ListLoad& presentsLoad() const { return _presentsLoad; }
    static void SendFreeChip(uint64_t uniqueID, Delegate<ResultCode> onFailed); // to a friend, once a day

    // --- invitations: shown one by one, the next when the last was answered
    static void SendLoadInviteFriendMail(); // without any, or when they don't come, the friends open
    void AlarmInviteFriend();
    void AlarmInviteFriendReply();

    // --- told by the server
    void Initialize(const Notify::MailBoxInfo& data);
    void AddNewInviteFriendMailInfo();
    void AddNewInviteFriendReplyMailInfo(const Struct::InviteFriendReplyMailInfo& mailInfo);
    void LoadInviteFriendMail(const Struct::List<Struct::InviteFriendMailInfo>& list);
    void LoadInviteFriendReplyMail(const Struct::List<Struct::InviteFriendReplyMailInfo>& list);
    void LoadMessageMailUserList(const Struct::List<User>& list);
    void OnUsersRefused() { _usersLoad.End(false); }
    void OnPresentsRefused() { _presentsLoad.End(false); }
    void SetLoadMessageMail(const Response::LoadMessageMail& data); // refusals, too
    void SetSendMessageMail(const Response::SendMessageMail& data);
    void SetNewMessageMailInfo(const Struct::MessageMailAllInfo& mail);
    void DeleteMessageUser(uint64_t uniqueID);
    void SetPresentMail(const Response::LoadPostalMail& data);
    void deletePresentMail(uint64_t mailItemIndex);
    void SetNewPostalMailInfo(const Struct::PostalMailInfo& mail);

protected:
    void OnCreated() override;

private:
    void Clear();
    MessageDataList& Conversation(uint64_t uniqueID);
    void LoadPresents();
    void Lower(int16_t& count, int16_t by = 1);
    void KeepReply(const Struct::InviteFriendReplyMailInfo& reply);

    std::vector<Struct::InviteFriendReplyMailInfo> _InviteFriendReplyList;
    std::vector<Struct::InviteFriendMailInfo> _InviteFriendList;
    std::vector<User> _MessageMailUserInfoList;
    std::vector<MessageDataList> _MessageDataList;
    std::vector<Struct::PostalMailInfo> _PresentMailInfoList;
    uint64_t _selectedUser = 0;
    int32_t _toldUsers = 0; // by the server, also those who are no friends any more
    bool _isLastUserLoad = false;
    ListLoad _usersLoad, _olderLoad, _presentsLoad;
};
extern template class SingletonComponent<MailBoxManager>;
