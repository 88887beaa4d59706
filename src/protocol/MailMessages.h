/*
 * Lays out the mail bodies as plain structs whose Fields show the members to the codec, which
 * writes, reads and prints them. The records in Struct hold single people or pieces of mail;
 * several responses bring them in lists, and four notifications bring one new piece each. A
 * request and its response share a command number and differ in the category of their Wire, while
 * a notification has a number to itself. Indexes from loaded records go into later requests, to
 * get another page or to name a present or an invitation. A message left out of MailMessages has
 * no compiled codec, so using it fails to link.
 */
#pragma once
#include "protocol/Message.h"

// The mailbox: conversations, presents and invitations to be friends. Result is a ResultCode.

namespace Struct {
// Somebody with whom the player has a conversation.
struct MessageMailUserInfo {
    // The index is 64 bits wide here and in all other mail, so it must not pass through a 32-bit
    // variable on its way into a request.
    uint64_t MaxMailBoxIndex = 0; // of the newest message
    uint64_t OtherUniqueID = 0;
    // A Text can be absent, which differs from empty, so test it before taking the string. The
    // same goes for AvatarUrl.
    Text AccountName;
    uint16_t AvatarType = 0;
    Text AvatarUrl;
    // Holds at most 32767; a larger number in the body makes the reader throw MessageError with
    // OutOfRange.
    int16_t NewMessageMailCount = 0;

    // One function serves both directions: self is const when a message is written or printed and
    // mutable when it is read. The number identifies a member in the body and the name is for
    // printed text, so a changed number breaks the exchange with the other side. Keep the numbers
    // ascending.
    static void Fields(auto& self, auto&& field)
    {
        field(1, "MaxMailBoxIndex", self.MaxMailBoxIndex);
        field(2, "OtherUniqueID", self.OtherUniqueID);
        field(3, "AccountName", self.AccountName);
        field(4, "AvatarType", self.AvatarType);
        field(5, "AvatarUrl", self.AvatarUrl);
        field(6, "NewMessageMailCount", self.NewMessageMailCount);
    }
};

// One message of a conversation.
struct MessageMailInfo {
    uint64_t MailBoxIndex = 0;
    // Tells whose message it is, as a conversation holds those of both sides. There is no name or
    // avatar here; these are in the MessageMailUserInfo of the conversation.
    uint64_t SenderUniqueID = 0;
    Text Message;
    Text SendTime;

    // Not the numbering of MessageMailAllInfo: Message is 3 here and 6 there, so a body of one
    // can't be read as the other.
    static void Fields(auto& self, auto&& field)
    {
        field(1, "MailBoxIndex", self.MailBoxIndex);
        field(2, "SenderUniqueID", self.SenderUniqueID);
        field(3, "Message", self.Message);
        field(4, "SendTime", self.SendTime);
    }
};

// A new message together with its sender.
struct MessageMailAllInfo {
    // The first two members, the text and the time are those of a MessageMailInfo, so a new
    // message can be added to a conversation that is already loaded. They have to be copied one by
    // one, since the types are unrelated.
    uint64_t MailBoxIndex = 0;
    uint64_t SenderUniqueID = 0;
    Text AccountName;
    uint16_t AvatarType = 0;
    Text AvatarUrl;
    Text Message;
    Text SendTime;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "MailBoxIndex", self.MailBoxIndex);
        field(2, "SenderUniqueID", self.SenderUniqueID);
        field(3, "AccountName", self.AccountName);
        field(4, "AvatarType", self.AvatarType);
        field(5, "AvatarUrl", self.AvatarUrl);
        field(6, "Message", self.Message);
        field(7, "SendTime", self.SendTime);
    }
};

// A present that waits for the player.
struct PostalMailInfo {
    uint64_t MailBoxIndex = 0;
    // Differs from MailBoxIndex, which gives the place in the mailbox. Request::ActionPostalMail
    // wants this one.
    uint64_t MailItemIndex = 0; // names the present when it is taken
    uint64_t SenderUniqueID = 0;
    Text AccountName;
    uint16_t AvatarType = 0;
    Text AvatarUrl;
    // Decides how ItemCount is read: an ItemIndex of 1 with an ItemCount of 5000 is a present of
    // 5000 chips.
    uint32_t ItemIndex = 0; // 1 for chips
    uint64_t ItemCount = 0; // the amount, for chips
    Text SendTime; // "yyyy-MM-dd HH:mm:ss"

    // MailItemIndex takes number 2, so the sender and all that follows stand one number higher
    // than in the invitation records: AccountName is 4 here and 3 there.
    static void Fields(auto& self, auto&& field)
    {
        field(1, "MailBoxIndex", self.MailBoxIndex);
        field(2, "MailItemIndex", self.MailItemIndex);
        field(3, "SenderUniqueID", self.SenderUniqueID);
        field(4, "AccountName", self.AccountName);
        field(5, "AvatarType", self.AvatarType);
        field(6, "AvatarUrl", self.AvatarUrl);
        field(7, "ItemIndex", self.ItemIndex);
        field(8, "ItemCount", self.ItemCount);
        field(9, "SendTime", self.SendTime);
    }
};

// Somebody wants to be a friend.
struct InviteFriendMailInfo {
    // Goes back in Request::ReplyInviteFriendMail to say which invitation is answered.
    uint64_t MailBoxIndex = 0;
    uint64_t SenderUniqueID = 0;
    Text AccountName;
    uint16_t AvatarType = 0;
    Text AvatarUrl;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "MailBoxIndex", self.MailBoxIndex);
        field(2, "SenderUniqueID", self.SenderUniqueID);
        field(3, "AccountName", self.AccountName);
        field(4, "AvatarType", self.AvatarType);
        field(5, "AvatarUrl", self.AvatarUrl);
    }
};

// Somebody accepted the player's invitation.
struct InviteFriendReplyMailInfo {
    // Members and numbers equal those of InviteFriendMailInfo, so a body of one would read as the
    // other without an error. Only the command tells them apart: 59 and 63 bring invitations, 60
    // and 64 bring replies.
    uint64_t MailBoxIndex = 0;
    uint64_t SenderUniqueID = 0;
    Text AccountName;
    uint16_t AvatarType = 0;
    Text AvatarUrl;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "MailBoxIndex", self.MailBoxIndex);
        field(2, "SenderUniqueID", self.SenderUniqueID);
        field(3, "AccountName", self.AccountName);
        field(4, "AvatarType", self.AvatarType);
        field(5, "AvatarUrl", self.AvatarUrl);
    }
};
} // namespace Struct

namespace Request {
// Sends a text to one user. The sender isn't named in the body.
struct SendMessageMail {
    static constexpr Binding Wire { Category::REQUEST, Command(49) };

    uint64_t RecvUniqueID = 0;
    Text Message;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "RecvUniqueID", self.RecvUniqueID);
        field(2, "Message", self.Message);
    }
};

// Loads the people with whom the player has conversations.
struct LoadMessageMailUserList {
    static constexpr Binding Wire { Category::REQUEST, Command(51) };

    // An offset and not an index: with 20 people held, 20 asks for those after them. The first
    // request has 0, which doesn't travel and is read as 0 again.
    int32_t LimitOffset = 0; // how many the client holds already

    static void Fields(auto& self, auto&& field) { field(1, "LimitOffset", self.LimitOffset); }
};

// Loads a page of the conversation with somebody.
struct LoadMessageMail {
    static constexpr Binding Wire { Category::REQUEST, Command(52) };

    // In spite of its name it identifies the other person and not a message; it is the
    // OtherUniqueID of a MessageMailUserInfo.
    uint64_t MessageUniqueID = 0; // his user id
    // Pages run backwards in time. When the oldest message held has index 41, 41 asks for the page
    // before it, and the first entry of that page gives the value for the next request.
    uint64_t LastMailBoxIndex = 0; // of the oldest message held; 0 for the newest page

    static void Fields(auto& self, auto&& field)
    {
        field(1, "MessageUniqueID", self.MessageUniqueID);
        field(2, "LastMailBoxIndex", self.LastMailBoxIndex);
    }
};

// Deletes the conversation with somebody.
struct DeleteMessageMail {
    static constexpr Binding Wire { Category::REQUEST, Command(53) };

    // A user id, as in LoadMessageMail. The whole conversation goes, as there is no member to pick
    // out one message.
    uint64_t MessageUniqueID = 0;

    static void Fields(auto& self, auto&& field) { field(1, "MessageUniqueID", self.MessageUniqueID); }
};

// Loads all presents.
struct LoadPostalMail {
    static constexpr Binding Wire { Category::REQUEST, Command(54) };

    // With 0 nothing is written for it, so the usual request has an empty body.
    uint64_t LastMailBoxIndex = 0; // 0 loads them all

    static void Fields(auto& self, auto&& field) { field(1, "LastMailBoxIndex", self.LastMailBoxIndex); }
};

// Takes a present.
struct ActionPostalMail {
    static constexpr Binding Wire { Category::REQUEST, Command(55) };

    // Taken from PostalMailInfo; the MailBoxIndex of the same record would name something else.
    uint64_t MailItemIndex = 0;
    // Starts as false, so a sender that means true has to set it.
    bool ReceiveFlag = false;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "MailItemIndex", self.MailItemIndex);
        field(2, "ReceiveFlag", self.ReceiveFlag);
    }
};

// The client neither sends it nor handles its response.
struct SendChipMail {
    // It still belongs to MailMessages, so its codec is compiled and a logged body can be printed.
    static constexpr Binding Wire { Category::REQUEST, Command(50) };

    uint64_t RecvUniqueID = 0;
    uint64_t Chip = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "RecvUniqueID", self.RecvUniqueID);
        field(2, "Chip", self.Chip);
    }
};

// Invites the user with the given id to be a friend; he finds it as an InviteFriendMailInfo.
struct SendInviteFriendMail {
    static constexpr Binding Wire { Category::REQUEST, Command(57) };

    uint64_t InviteUniqueID = 0;

    static void Fields(auto& self, auto&& field) { field(1, "InviteUniqueID", self.InviteUniqueID); }
};

// Has no members and so no Fields: the head alone says what is wanted. There is no index or
// offset, so the invitations aren't paged.
struct LoadInviteFriendMail {
    static constexpr Binding Wire { Category::REQUEST, Command(59) };
};

// Accepts or declines an invitation.
struct ReplyInviteFriendMail {
    static constexpr Binding Wire { Category::REQUEST, Command(58) };

    // Invitations are named by their mailbox index, unlike presents, which have a MailItemIndex
    // for this.
    uint64_t MailBoxIndex = 0;
    // True accepts. False is also what a new message holds, so a reply that nobody filled in
    // declines.
    bool ReplyFlag = false;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "MailBoxIndex", self.MailBoxIndex);
        field(2, "ReplyFlag", self.ReplyFlag);
    }
};

// Asks for the accepted invitations, again without members or paging.
struct LoadInviteFriendReplyMail {
    static constexpr Binding Wire { Category::REQUEST, Command(60) };
};
} // namespace Request

namespace Response {
// The message as it was stored.
struct SendMessageMail {
    static constexpr Binding Wire { Category::RESPONSE, Command(49) };

    // A Result of 0 doesn't travel, and the reader then finds the 0 of a new message. A body
    // without a Result therefore means 0 and isn't an error; this holds for all the responses
    // below.
    int16_t Result = 0;
    // The index and SendTime are new to the client, which had only the receiver and the text when
    // it sent the request.
    uint64_t MailBoxIndex = 0;
    uint64_t RecvUniqueID = 0;
    Text Message;
    Text SendTime;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "MailBoxIndex", self.MailBoxIndex);
        field(3, "RecvUniqueID", self.RecvUniqueID);
        field(4, "Message", self.Message);
        field(5, "SendTime", self.SendTime);
    }
};

// One page of the people with whom there are conversations.
struct LoadMessageMailUserList {
    static constexpr Binding Wire { Category::RESPONSE, Command(51) };

    int16_t Result = 0;
    int32_t LimitOffset = 0;
    // Looping over an absent list is allowed and does nothing, but the vector itself may be
    // reached only after has_value.
    List<MessageMailUserInfo> MessageMailUserInfoList; // absent when there are no more

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "LimitOffset", self.LimitOffset);
        field(3, "MessageMailUserInfoList", self.MessageMailUserInfoList);
    }
};

// One page of a conversation, with the user id that says which conversation it belongs to.
struct LoadMessageMail {
    static constexpr Binding Wire { Category::RESPONSE, Command(52) };

    int16_t Result = 0;
    uint64_t MessageUniqueID = 0;
    uint64_t LastMailBoxIndex = 0; // as in the request
    // An older page goes in front of the messages held, in its own order: 38, 39, 40 before 41,
    // 42. Its first entry exists only if size isn't 0.
    List<MessageMailInfo> MessageMailInfoList; // oldest first; absent when there are no more

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "MessageUniqueID", self.MessageUniqueID);
        field(3, "LastMailBoxIndex", self.LastMailBoxIndex);
        field(4, "MessageMailInfoList", self.MessageMailInfoList);
    }
};

// Names the other user again, so the right conversation can be dropped without a look at the
// request.
struct DeleteMessageMail {
    static constexpr Binding Wire { Category::RESPONSE, Command(53) };

    int16_t Result = 0;
    uint64_t MessageUniqueID = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "MessageUniqueID", self.MessageUniqueID);
    }
};

// The presents that wait, each with the MailItemIndex by which it can be taken.
struct LoadPostalMail {
    static constexpr Binding Wire { Category::RESPONSE, Command(54) };

    int16_t Result = 0;
    uint64_t LastMailBoxIndex = 0;
    List<PostalMailInfo> PostalMailInfoList;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "LastMailBoxIndex", self.LastMailBoxIndex);
        field(3, "PostalMailInfoList", self.PostalMailInfoList);
    }
};

// Repeats which present was meant and the flag of the request, and may bring the present itself.
struct ActionPostalMail {
    static constexpr Binding Wire { Category::RESPONSE, Command(55) };

    int16_t Result = 0;
    uint64_t MailItemIndex = 0;
    bool ReceiveFlag = false;
    // The one record here that may be absent, so test it before use. Held by value it would always
    // travel, and a missing present would look like one full of zeros.
    Opt<PostalMailInfo> PostalMail;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "MailItemIndex", self.MailItemIndex);
        field(3, "ReceiveFlag", self.ReceiveFlag);
        field(4, "PostalMail", self.PostalMail);
    }
};

// Reports on chips sent to another user, with the receiver and the amount.
struct SendChipMail {
    static constexpr Binding Wire { Category::RESPONSE, Command(50) };

    int16_t Result = 0;
    uint64_t RecvUniqueID = 0;
    // 64 bits wide like PostalMailInfo::ItemCount, so amounts above 4294967295 fit.
    uint64_t Chip = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "RecvUniqueID", self.RecvUniqueID);
        field(3, "Chip", self.Chip);
    }
};

// Reports on an invitation and repeats the id of the invited user.
struct SendInviteFriendMail {
    static constexpr Binding Wire { Category::RESPONSE, Command(57) };

    int16_t Result = 0;
    uint64_t InviteUniqueID = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "InviteUniqueID", self.InviteUniqueID);
    }
};

// The open invitations. Without any the list may be absent, and a loop over it then runs zero
// times.
struct LoadInviteFriendMail {
    static constexpr Binding Wire { Category::RESPONSE, Command(59) };

    int16_t Result = 0;
    List<InviteFriendMailInfo> InviteFriendMailInfoList;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "InviteFriendMailInfoList", self.InviteFriendMailInfoList);
    }
};

// Repeats the index and the answer, which is enough to find the invitation in a loaded list and to
// tell acceptance from refusal.
struct ReplyInviteFriendMail {
    static constexpr Binding Wire { Category::RESPONSE, Command(58) };

    int16_t Result = 0;
    uint64_t MailBoxIndex = 0;
    bool ReplyFlag = false;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "MailBoxIndex", self.MailBoxIndex);
        field(3, "ReplyFlag", self.ReplyFlag);
    }
};

// The replies use their own record type, though its members are the same as those of an
// invitation.
struct LoadInviteFriendReplyMail {
    static constexpr Binding Wire { Category::RESPONSE, Command(60) };

    int16_t Result = 0;
    List<InviteFriendReplyMailInfo> InviteFriendReplyMailInfoList;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "InviteFriendReplyMailInfoList", self.InviteFriendReplyMailInfoList);
    }
};
} // namespace Response

namespace Notify {
// How many new pieces of mail of each kind there are.
struct MailBoxInfo {
    static constexpr Binding Wire { Category::NOTIFY, Command(48) };

    // Concerns only message mail: false doesn't say which of the other three kinds came last.
    bool TheLastIsMessageMail = false;
    // Travels as a number of its own. Nothing here adds up the four counts below or checks them
    // against it, so code that changes one of them must see to the total itself.
    int16_t TotalNewCount = 0;
    int16_t NewMessageMailCount = 0;
    int16_t NewPostalMailCount = 0;
    int16_t NewInviteFriendMailCount = 0;
    int16_t NewInviteFriendReplyMailCount = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "TheLastIsMessageMail", self.TheLastIsMessageMail);
        field(2, "TotalNewCount", self.TotalNewCount);
        field(3, "NewMessageMailCount", self.NewMessageMailCount);
        field(4, "NewPostalMailCount", self.NewPostalMailCount);
        field(5, "NewInviteFriendMailCount", self.NewInviteFriendMailCount);
        field(6, "NewInviteFriendReplyMailCount", self.NewInviteFriendReplyMailCount);
    }
};

// The client doesn't handle it.
struct InviteFriendMailCountInfo {
    static constexpr Binding Wire { Category::NOTIFY, Command(56) };

    int16_t InviteFriendMailCount = 0;

    static void Fields(auto& self, auto&& field) { field(1, "InviteFriendMailCount", self.InviteFriendMailCount); }
};

// Brings a new message with the sender's name and avatar, so it can be shown even when his
// conversation isn't loaded.
struct NewMessageMailInfo {
    static constexpr Binding Wire { Category::NOTIFY, Command(61) };

    // Optional here and in the three notifications below: a body without it reads without an
    // error, so a handler has to test it first.
    Opt<MessageMailAllInfo> NewMessageMail;

    static void Fields(auto& self, auto&& field) { field(1, "NewMessageMail", self.NewMessageMail); }
};

// Brings a new present in the same record that Response::LoadPostalMail lists, so both can share
// their handling.
struct NewPostalMailInfo {
    static constexpr Binding Wire { Category::NOTIFY, Command(62) };

    Opt<PostalMailInfo> NewPostalMail;

    static void Fields(auto& self, auto&& field) { field(1, "NewPostalMail", self.NewPostalMail); }
};

// Brings a new invitation; its MailBoxIndex is all that an answer needs besides the flag.
struct NewInviteFriendMailInfo {
    static constexpr Binding Wire { Category::NOTIFY, Command(63) };

    Opt<InviteFriendMailInfo> NewInviteFriendMail;

    static void Fields(auto& self, auto&& field) { field(1, "NewInviteFriendMail", self.NewInviteFriendMail); }
};

// Tells the player who sent an invitation that it was accepted; the sender in the record is the
// one who accepted.
struct NewInviteFriendReplyMailInfo {
    static constexpr Binding Wire { Category::NOTIFY, Command(64) };

    Opt<InviteFriendReplyMailInfo> NewInviteFriendReplyMail;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "NewInviteFriendReplyMail", self.NewInviteFriendReplyMail);
    }
};
} // namespace Notify

using MailMessages = MessageList<Struct::MessageMailUserInfo, Struct::MessageMailInfo, Struct::MessageMailAllInfo,
    Struct::PostalMailInfo, Struct::InviteFriendMailInfo, Struct::InviteFriendReplyMailInfo, Request::SendMessageMail,
    Request::LoadMessageMailUserList, Request::LoadMessageMail, Request::DeleteMessageMail, Request::LoadPostalMail,
    Request::ActionPostalMail, Request::SendChipMail, Request::SendInviteFriendMail, Request::LoadInviteFriendMail,
    Request::ReplyInviteFriendMail, Request::LoadInviteFriendReplyMail, Response::SendMessageMail,
    Response::LoadMessageMailUserList, Response::LoadMessageMail, Response::DeleteMessageMail, Response::LoadPostalMail,
    Response::ActionPostalMail, Response::SendChipMail, Response::SendInviteFriendMail, Response::LoadInviteFriendMail,
    Response::ReplyInviteFriendMail, Response::LoadInviteFriendReplyMail, Notify::MailBoxInfo,
    Notify::InviteFriendMailCountInfo, Notify::NewMessageMailInfo, Notify::NewPostalMailInfo,
    Notify::NewInviteFriendMailInfo, Notify::NewInviteFriendReplyMailInfo>;
