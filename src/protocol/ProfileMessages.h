/*
 * Declares the profile messages as plain structs that describe themselves. A message's Wire pairs
 * a category with a command number, while the types in Struct have no Wire. Fields hands number,
 * name and member to whatever visitor the caller passes, and since self is a deduced reference,
 * one list serves const and mutable objects alike. Numbers start at 1 in each type and follow the
 * order of the members. A new type also has to join the ProfileMessages list at the end, which is
 * what DescribeFamily is instantiated for.
 */
#pragma once
#include "protocol/Message.h"

// Who the player is, who the others are, and how they fare. Result is a ResultCode.

namespace Struct {
// The profile of any player.
struct UserData {
    Text AccountName;
    uint16_t Level = 0;
    uint64_t Exp = 0;
    uint64_t Bankroll = 0;
    uint16_t AvatarType = 0;
    Text AvatarUrl;
    Text Memo;

    // The seven members come back in Response::LoginHoldemGame in the same order, but flat and
    // numbered two higher, so Bankroll is 4 here and 6 there. A member added here doesn't reach
    // the login by itself.
    static void Fields(auto& self, auto&& field)
    {
        field(1, "AccountName", self.AccountName);
        field(2, "Level", self.Level);
        field(3, "Exp", self.Exp);
        field(4, "Bankroll", self.Bankroll);
        field(5, "AvatarType", self.AvatarType);
        field(6, "AvatarUrl", self.AvatarUrl);
        field(7, "Memo", self.Memo);
    }
};

// No message carries it.
struct HoldemPlayStatsBase {
    Text BestHand { Empty };
    uint64_t MaxWonMoney = 0;
    uint32_t WinCnt = 0;
    uint32_t HandCnt = 0;
    uint32_t FlopCnt = 0;
    uint32_t SdCnt = 0;
    uint32_t SdWinCnt = 0;
    uint32_t FoldCnt = 0;
    uint32_t PreflopFoldCnt = 0;
    uint32_t FlopFoldCnt = 0;
    uint32_t TurnFoldCnt = 0;
    uint32_t RiverFoldCnt = 0;

    // Numbers 1 to 12 match those of Notify::HoldemPlayStats, which repeats these members instead
    // of containing this type, so keeping them alike takes a change in both.
    static void Fields(auto& self, auto&& field)
    {
        field(1, "BestHand", self.BestHand);
        field(2, "MaxWonMoney", self.MaxWonMoney);
        field(3, "WinCnt", self.WinCnt);
        field(4, "HandCnt", self.HandCnt);
        field(5, "FlopCnt", self.FlopCnt);
        field(6, "SdCnt", self.SdCnt);
        field(7, "SdWinCnt", self.SdWinCnt);
        field(8, "FoldCnt", self.FoldCnt);
        field(9, "PreflopFoldCnt", self.PreflopFoldCnt);
        field(10, "FlopFoldCnt", self.FlopFoldCnt);
        field(11, "TurnFoldCnt", self.TurnFoldCnt);
        field(12, "RiverFoldCnt", self.RiverFoldCnt);
    }
};
} // namespace Struct

namespace Request {
struct UserProfile {
    // Request and response share command 89 and differ only in the category, so a command number
    // alone doesn't identify a message type.
    static constexpr Binding Wire { Category::REQUEST, Command(89) };

    uint64_t UserUniqueID = 0;

    static void Fields(auto& self, auto&& field) { field(1, "UserUniqueID", self.UserUniqueID); }
};

struct ChangeName {
    static constexpr Binding Wire { Category::REQUEST, Command(81) };

    Text Name;

    static void Fields(auto& self, auto&& field) { field(1, "Name", self.Name); }
};

struct SaveProfilePhotoType {
    static constexpr Binding Wire { Category::REQUEST, Command(93) };

    uint16_t AvatarType = 0;
    Text AvatarUrl;

    // Both halves of the avatar travel together. They are 1 and 2 here but 5 and 6 in UserData,
    // since numbers count only within their own type.
    static void Fields(auto& self, auto&& field)
    {
        field(1, "AvatarType", self.AvatarType);
        field(2, "AvatarUrl", self.AvatarUrl);
    }
};

// The client never sends it.
struct SaveProfileMemo {
    static constexpr Binding Wire { Category::REQUEST, Command(94) };

    Text Memo;

    static void Fields(auto& self, auto&& field) { field(1, "Memo", self.Memo); }
};

// The client never sends it; the statistics come by themselves.
struct HoldemPlayStats {
    // There is no Fields because the request has nothing to say beyond its binding. Command 88
    // serves three types: this one, the Response and the Notify of the same name.
    static constexpr Binding Wire { Category::REQUEST, Command(88) };
};
} // namespace Request

namespace Response {
// The player's own data, at every login. There is no request, and no result in it.
struct LoginHoldemGame {
    static constexpr Binding Wire { Category::RESPONSE, Command(13) };

    uint64_t PlayerUid = 0;
    bool ReLogin = false;
    Text AccountName;
    uint16_t Level = 0;
    uint64_t Exp = 0;
    uint64_t Bankroll = 0;
    uint16_t AvatarType = 0;
    Text AvatarUrl;
    Text Memo;
    bool IsChangedAccountName = false;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "PlayerUid", self.PlayerUid);
        field(2, "ReLogin", self.ReLogin);
        field(3, "AccountName", self.AccountName);
        field(4, "Level", self.Level);
        field(5, "Exp", self.Exp);
        field(6, "Bankroll", self.Bankroll);
        field(7, "AvatarType", self.AvatarType);
        field(8, "AvatarUrl", self.AvatarUrl);
        field(9, "Memo", self.Memo);
        field(10, "IsChangedAccountName", self.IsChangedAccountName);
    }
};

struct UserProfile {
    static constexpr Binding Wire { Category::RESPONSE, Command(89) };

    // Starts at ResultCode::Default, not at Success, which is 1, so an answer whose Result was
    // never filled in counts as refused in LogIfRefused. The other responses with a Result start
    // the same way.
    int16_t Result = 0;
    // UserData holds no id of its own, so this is the only member that tells whose profile it is.
    uint64_t UserUniqueID = 0;
    // Opt, unlike the plain members around it: test that it is there before reading the profile.
    Opt<Struct::UserData> User;
    Text BestHand; // "Ah Kh Qh Jh Th"
    uint64_t MaxWonMoney = 0;
    uint32_t WinCnt = 0;
    uint32_t HandCnt = 0;
    float WinRate = 0; // percent
    bool IsSendFreeChipsToday = false; // the player gave this one his free chips today

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "UserUniqueID", self.UserUniqueID);
        field(3, "User", self.User);
        field(4, "BestHand", self.BestHand);
        field(5, "MaxWonMoney", self.MaxWonMoney);
        field(6, "WinCnt", self.WinCnt);
        field(7, "HandCnt", self.HandCnt);
        field(8, "WinRate", self.WinRate);
        field(9, "IsSendFreeChipsToday", self.IsSendFreeChipsToday);
    }
};

struct ChangeName {
    static constexpr Binding Wire { Category::RESPONSE, Command(81) };

    int16_t Result = 0;
    Text Name; // the one in force now

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "Name", self.Name);
    }
};

struct SaveProfilePhotoType {
    static constexpr Binding Wire { Category::RESPONSE, Command(93) };

    // The only thing returned: AvatarType and AvatarUrl aren't echoed, so the sender has to keep
    // what it asked for until a Success arrives.
    int16_t Result = 0;

    static void Fields(auto& self, auto&& field) { field(1, "Result", self.Result); }
};

struct SaveProfileMemo {
    static constexpr Binding Wire { Category::RESPONSE, Command(94) };

    int16_t Result = 0;

    static void Fields(auto& self, auto&& field) { field(1, "Result", self.Result); }
};

struct HoldemPlayStats {
    static constexpr Binding Wire { Category::RESPONSE, Command(88) };

    // Only the outcome; the figures themselves come with Notify::HoldemPlayStats under the same
    // command.
    int16_t Result = 0;

    static void Fields(auto& self, auto&& field) { field(1, "Result", self.Result); }
};
} // namespace Response

namespace Notify {
// Another player has a new name.
struct ChangeName {
    static constexpr Binding Wire { Category::NOTIFY, Command(82) };

    // Needed because the news is about somebody else; Response::ChangeName has no id, since it
    // answers the one who asked.
    uint64_t UniqueID = 0;
    Text Name;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "UniqueID", self.UniqueID);
        field(2, "Name", self.Name);
    }
};

// The player's own statistics. Rates are percentages.
struct HoldemPlayStats {
    static constexpr Binding Wire { Category::NOTIFY, Command(88) };

    Text BestHand;
    uint64_t MaxWonMoney = 0;
    uint32_t WinCnt = 0;
    uint32_t HandCnt = 0;
    uint32_t FlopCnt = 0;
    uint32_t SdCnt = 0; // showdowns
    uint32_t SdWinCnt = 0;
    uint32_t FoldCnt = 0;
    uint32_t PreflopFoldCnt = 0;
    uint32_t FlopFoldCnt = 0;
    uint32_t TurnFoldCnt = 0;
    uint32_t RiverFoldCnt = 0;
    float WinRate = 0;
    float FlopRate = 0;
    float WTSD = 0; // went to showdown
    float WSD = 0; // won at showdown
    float FoldRate = 0;
    float PreflopFoldRate = 0;
    float FlopFoldRate = 0;
    float TurnFoldRate = 0;
    float RiverFoldRate = 0;

    // 1 to 12 are the members of HoldemPlayStatsBase, 13 to 21 the rates. Response::UserProfile
    // numbers its share differently: WinRate is 13 here and 8 there.
    static void Fields(auto& self, auto&& field)
    {
        field(1, "BestHand", self.BestHand);
        field(2, "MaxWonMoney", self.MaxWonMoney);
        field(3, "WinCnt", self.WinCnt);
        field(4, "HandCnt", self.HandCnt);
        field(5, "FlopCnt", self.FlopCnt);
        field(6, "SdCnt", self.SdCnt);
        field(7, "SdWinCnt", self.SdWinCnt);
        field(8, "FoldCnt", self.FoldCnt);
        field(9, "PreflopFoldCnt", self.PreflopFoldCnt);
        field(10, "FlopFoldCnt", self.FlopFoldCnt);
        field(11, "TurnFoldCnt", self.TurnFoldCnt);
        field(12, "RiverFoldCnt", self.RiverFoldCnt);
        field(13, "WinRate", self.WinRate);
        field(14, "FlopRate", self.FlopRate);
        field(15, "WTSD", self.WTSD);
        field(16, "WSD", self.WSD);
        field(17, "FoldRate", self.FoldRate);
        field(18, "PreflopFoldRate", self.PreflopFoldRate);
        field(19, "FlopFoldRate", self.FlopFoldRate);
        field(20, "TurnFoldRate", self.TurnFoldRate);
        field(21, "RiverFoldRate", self.RiverFoldRate);
    }
};

struct UserChangeBankroll {
    static constexpr Binding Wire { Category::NOTIFY, Command(19) };

    uint64_t PlayerUid = 0;
    uint64_t Bankroll = 0;
    // Has no sign, so IsIncrease must be read with it: a loss of 500 is 500 with IsIncrease false.
    uint64_t ChangeAmount = 0;
    bool IsIncrease = false;
    int16_t Reason = 0; // a ChipsReason

    static void Fields(auto& self, auto&& field)
    {
        field(1, "PlayerUid", self.PlayerUid);
        field(2, "Bankroll", self.Bankroll);
        field(3, "ChangeAmount", self.ChangeAmount);
        field(4, "IsIncrease", self.IsIncrease);
        field(5, "Reason", self.Reason);
    }
};

struct UserChangeLevelExp {
    static constexpr Binding Wire { Category::NOTIFY, Command(91) };

    // Both sides of the change are sent, so the gain needs no remembered state: 900 before and
    // 1000 after is 100. The values are unsigned, so compare them before subtracting if the
    // experience could have dropped.
    uint64_t BeforeExp = 0;
    uint64_t AfterExp = 0;
    uint16_t BeforeLevel = 0;
    uint16_t AfterLevel = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "BeforeExp", self.BeforeExp);
        field(2, "AfterExp", self.AfterExp);
        field(3, "BeforeLevel", self.BeforeLevel);
        field(4, "AfterLevel", self.AfterLevel);
    }
};

// A player, perhaps at one of our tables, has reached a level.
struct ChangeLevel {
    static constexpr Binding Wire { Category::NOTIFY, Command(135) };

    // Names its player and gives only the level reached, whereas UserChangeLevelExp has no id and
    // gives both levels.
    uint64_t PlayerUniqueID = 0;
    uint16_t CurrentLevel = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "PlayerUniqueID", self.PlayerUniqueID);
        field(2, "CurrentLevel", self.CurrentLevel);
    }
};

struct UserLevelUpReward {
    static constexpr Binding Wire { Category::NOTIFY, Command(136) };

    // Keyed by level, so one message can hold the rewards of several levels reached at once.
    Map<uint64_t> Reward { Empty }; // chips by level

    static void Fields(auto& self, auto&& field) { field(1, "Reward", self.Reward); }
};
} // namespace Notify

using ProfileMessages = MessageList<Struct::UserData, Struct::HoldemPlayStatsBase, Request::UserProfile,
    Request::ChangeName, Request::SaveProfilePhotoType, Request::SaveProfileMemo, Request::HoldemPlayStats,
    Response::LoginHoldemGame, Response::UserProfile, Response::ChangeName, Response::SaveProfilePhotoType,
    Response::SaveProfileMemo, Response::HoldemPlayStats, Notify::ChangeName, Notify::HoldemPlayStats,
    Notify::UserChangeBankroll, Notify::UserChangeLevelExp, Notify::ChangeLevel, Notify::UserLevelUpReward>;
