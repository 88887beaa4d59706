/*
 * Holds the messages about friends, and the records they carry. FriendListInfo brings the list,
 * while AddFriend, FriendState and the answer to DeleteFriend each concern one friend, known by
 * his user id. Searches, Facebook friends, free chips and shared posts run as pairs of request and
 * answer under one command number. The records in Struct stand first because the answers and
 * notices below hold them by value in List or Opt. FriendMessages at the end gathers records and
 * messages for DescribeFamily.
 */
#pragma once
#include "protocol/Message.h"

// Friends, in the game and on Facebook. Result is a ResultCode.

namespace Struct {
struct FriendInfo {
    // The key of an entry: DeleteFriend and FriendState name a friend by this id alone.
    uint64_t FriendUniqueID = 0;
    Text AccountName;
    uint64_t Bankroll = 0;
    // A 16-bit number with the name of an enum in GameTypes.h, whose values go from 0 to 2; in
    // here the member hides the enum.
    uint16_t AvatarType = 0;
    Text AvatarUrl;
    int16_t StateType = 0; // 0 while not connected
    // Goes with StateType, which tells whether he is connected at all.
    int32_t IntervalSeconds = 0; // since he was last connected
    uint16_t Level = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "FriendUniqueID", self.FriendUniqueID);
        field(2, "AccountName", self.AccountName);
        field(3, "Bankroll", self.Bankroll);
        field(4, "AvatarType", self.AvatarType);
        field(5, "AvatarUrl", self.AvatarUrl);
        field(6, "StateType", self.StateType);
        field(7, "IntervalSeconds", self.IntervalSeconds);
        field(8, "Level", self.Level);
    }
};

// Matches FriendInfo field by field, except that the id is called FindUniqueID. It is a type of
// its own, so a change to one has to be repeated in the other by hand.
struct FindFriendInfo {
    uint64_t FindUniqueID = 0;
    Text AccountName;
    uint64_t Bankroll = 0;
    uint16_t AvatarType = 0;
    Text AvatarUrl;
    int16_t StateType = 0; // 0 while not connected
    int32_t IntervalSeconds = 0; // since he was last connected
    uint16_t Level = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "FindUniqueID", self.FindUniqueID);
        field(2, "AccountName", self.AccountName);
        field(3, "Bankroll", self.Bankroll);
        field(4, "AvatarType", self.AvatarType);
        field(5, "AvatarUrl", self.AvatarUrl);
        field(6, "StateType", self.StateType);
        field(7, "IntervalSeconds", self.IntervalSeconds);
        field(8, "Level", self.Level);
    }
};

// FindFriendInfo with the Facebook id put first, which moves the other numbers up by one:
// AccountName is 3 here instead of 2, and Level 9 instead of 8.
struct FacebookFriendInfo {
    Text FacebookID;
    uint64_t FindUniqueID = 0; // his user id in the game
    Text AccountName;
    uint64_t Bankroll = 0;
    uint16_t AvatarType = 0;
    Text AvatarUrl;
    int16_t StateType = 0; // 0 while not connected
    int32_t IntervalSeconds = 0; // since he was last connected
    uint16_t Level = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "FacebookID", self.FacebookID);
        field(2, "FindUniqueID", self.FindUniqueID);
        field(3, "AccountName", self.AccountName);
        field(4, "Bankroll", self.Bankroll);
        field(5, "AvatarType", self.AvatarType);
        field(6, "AvatarUrl", self.AvatarUrl);
        field(7, "StateType", self.StateType);
        field(8, "IntervalSeconds", self.IntervalSeconds);
        field(9, "Level", self.Level);
    }
};

// A post of the game's page that earns chips when it is shared.
struct FacebookPostInfo {
    // The same id that PostFacebookPagePostInfo sends back once the post has been shared.
    Text PostID;
    uint64_t RewardChip = 0;
    // Lets posts that have already paid stay in the list and be told apart.
    bool IsRewarded = false;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "PostID", self.PostID);
        field(2, "RewardChip", self.RewardChip);
        field(3, "IsRewarded", self.IsRewarded);
    }
};
} // namespace Struct

namespace Request {
struct FindFriend {
    static constexpr Binding Wire { Category::REQUEST, Command(77) };

    // A single text with no field saying what it is matched against; the answer can hold several
    // players or none.
    Text FindString;

    static void Fields(auto& self, auto&& field) { field(1, "FindString", self.FindString); }
};

struct DeleteFriend {
    static constexpr Binding Wire { Category::REQUEST, Command(79) };

    uint64_t FriendUniqueID = 0;

    static void Fields(auto& self, auto&& field) { field(1, "FriendUniqueID", self.FriendUniqueID); }
};

// Asks which of the player's Facebook friends play.
struct FacebookFriendList {
    static constexpr Binding Wire { Category::REQUEST, Command(80) };

    // Facebook ids, not user ids of the game; the answer pairs the two in FacebookFriendInfo.
    List<std::string> FacebookIDs;

    static void Fields(auto& self, auto&& field) { field(1, "FacebookIDs", self.FacebookIDs); }
};

// Tells whom the player has invited through Facebook.
struct AddInvitedFacebookFriend {
    static constexpr Binding Wire { Category::REQUEST, Command(133) };

    // Ids of people who may have no account in the game, hence no user ids here.
    List<std::string> FacebookIDList;

    static void Fields(auto& self, auto&& field) { field(1, "FacebookIDList", self.FacebookIDList); }
};

// A friend gets free chips, once a day.
struct SendFreeChip {
    static constexpr Binding Wire { Category::REQUEST, Command(87) };

    // The friend who receives the chips. The amount is not part of the message, so the sender
    // cannot choose it.
    uint64_t RecvUniqueID = 0;

    static void Fields(auto& self, auto&& field) { field(1, "RecvUniqueID", self.RecvUniqueID); }
};

// Which posts of the game's page earn chips when they are shared.
struct GetFacebookPagePostInfo {
    // Needs no data: the answer lists the posts.
    static constexpr Binding Wire { Category::REQUEST, Command(120) };
};

// The player has shared a post.
struct PostFacebookPagePostInfo {
    static constexpr Binding Wire { Category::REQUEST, Command(121) };

    // Should be a PostID taken from PostInfoList, since nothing else in the message identifies the
    // post.
    Text PostID;

    static void Fields(auto& self, auto&& field) { field(1, "PostID", self.PostID); }
};
} // namespace Request

namespace Response {
struct FindFriend {
    static constexpr Binding Wire { Category::RESPONSE, Command(77) };

    int16_t Result = 0;
    // An empty list is possible even when the search itself succeeded, so check Result and the
    // list separately.
    List<FindFriendInfo> FindFriendInfoList;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "FindFriendInfoList", self.FindFriendInfoList);
    }
};

struct DeleteFriend {
    static constexpr Binding Wire { Category::RESPONSE, Command(79) };

    int16_t Result = 0;
    // Repeats the id of the request, so the handler can remove the right entry without remembering
    // what was asked.
    uint64_t FriendUniqueID = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "FriendUniqueID", self.FriendUniqueID);
    }
};

struct FacebookFriendList {
    static constexpr Binding Wire { Category::RESPONSE, Command(80) };

    int16_t Result = 0;
    // Each entry carries its own FacebookID, so results are matched by id and not by their place
    // in the list asked for.
    List<FacebookFriendInfo> FacebookFriendInfoList;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "FacebookFriendInfoList", self.FacebookFriendInfoList);
    }
};

// Confirms the list as a whole; there is no result for a single id.
struct AddInvitedFacebookFriend {
    static constexpr Binding Wire { Category::RESPONSE, Command(133) };

    int16_t Result = 0;

    static void Fields(auto& self, auto&& field) { field(1, "Result", self.Result); }
};

struct SendFreeChip {
    static constexpr Binding Wire { Category::RESPONSE, Command(87) };

    int16_t Result = 0;
    // Repeats the receiver, so that with several gifts under way each answer can be assigned to
    // its friend.
    uint64_t RecvUniqueID = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "RecvUniqueID", self.RecvUniqueID);
    }
};

struct GetFacebookPagePostInfo {
    static constexpr Binding Wire { Category::RESPONSE, Command(120) };

    int16_t Result = 0;
    // Every post brings its own reward and its own IsRewarded.
    List<FacebookPostInfo> PostInfoList;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "PostInfoList", self.PostInfoList);
    }
};

struct PostFacebookPagePostInfo {
    static constexpr Binding Wire { Category::RESPONSE, Command(121) };

    int16_t Result = 0;
    Text PostID;
    // The chips for this one post, which PostID names again.
    uint64_t RewardChip = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "PostID", self.PostID);
        field(3, "RewardChip", self.RewardChip);
    }
};
} // namespace Response

namespace Notify {
// The whole list.
struct FriendListInfo {
    static constexpr Binding Wire { Category::NOTIFY, Command(76) };

    // The limit travels with the list, so a client can show the count against it without a fixed
    // number of its own.
    int32_t MaxFriendCount = 0;
    List<FriendInfo> FriendInfoList;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "MaxFriendCount", self.MaxFriendCount);
        field(2, "FriendInfoList", self.FriendInfoList);
    }
};

struct AddFriend {
    static constexpr Binding Wire { Category::NOTIFY, Command(78) };

    // The record is optional: check that it is there before reading it. It is a full FriendInfo,
    // enough to add an entry without asking for the list again.
    Opt<FriendInfo> Friend;

    static void Fields(auto& self, auto&& field) { field(1, "Friend", self.Friend); }
};

// Carries only id and state, so the receiver looks up the entry by FriendUniqueID. IntervalSeconds
// is not sent along, and a stored value stays as old as the list it came with.
struct FriendState {
    static constexpr Binding Wire { Category::NOTIFY, Command(75) };

    uint64_t FriendUniqueID = 0;
    int16_t StateType = 0; // 0 while not connected

    static void Fields(auto& self, auto&& field)
    {
        field(1, "FriendUniqueID", self.FriendUniqueID);
        field(2, "StateType", self.StateType);
    }
};
} // namespace Notify

using FriendMessages = MessageList<Struct::FriendInfo, Struct::FindFriendInfo, Struct::FacebookFriendInfo,
    Struct::FacebookPostInfo, Request::FindFriend, Request::DeleteFriend, Request::FacebookFriendList,
    Request::AddInvitedFacebookFriend, Request::SendFreeChip, Request::GetFacebookPagePostInfo,
    Request::PostFacebookPagePostInfo, Response::FindFriend, Response::DeleteFriend, Response::FacebookFriendList,
    Response::AddInvitedFacebookFriend, Response::SendFreeChip, Response::GetFacebookPagePostInfo,
    Response::PostFacebookPagePostInfo, Notify::FriendListInfo, Notify::AddFriend, Notify::FriendState>;
