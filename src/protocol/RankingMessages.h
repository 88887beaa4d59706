/*
 * Describes the messages for achievements and for four weekly rankings. Each ranking has its own
 * request, response and row type; the request carries only its binding, and the response brings
 * the result, the week and a list of rows. Achievements arrive as a list or as a single change,
 * and a reward is asked for by index. Fields passes number, name and member to a visitor, so the
 * numbers belong to each type's description and not to the visitor. The RankingMessages list at
 * the end gathers the types for DescribeFamily.
 */
#pragma once
#include "protocol/Message.h"

// Achievements and the rankings of the week. Result is a ResultCode.

namespace Struct {
struct AchievementData {
    // The same index goes into Request::GetAchievementReward to claim this entry's reward.
    uint16_t AchievementIdx = 0; // index in the game data
    uint16_t State = 0; // an AchievementStates
    uint64_t CurrentValue = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "AchievementIdx", self.AchievementIdx);
        field(2, "State", self.State);
        field(3, "CurrentValue", self.CurrentValue);
    }
};

// Ranked by hands won, by the largest pot, by the sum won, and by how hot the player is.
struct RankWonUserInfo {
    uint64_t Rank = 0;
    // To show a climb, test for 0 first and compare before subtracting, since both ranks are
    // unsigned: from 5 to 3 is up by 2, while from 3 to 5 would wrap as 3 - 5. All four row types
    // have this member.
    uint64_t RankChange = 0; // the rank before; 0 for who is new
    uint64_t UniqueID = 0;
    Text AccountName;
    uint16_t AvatarType = 0;
    Text AvatarUrl;
    uint16_t Level = 0;
    uint64_t Won = 0;

    // Numbers 1 to 7 are the same in all four row types, and 8, where there is one, is the figure
    // the ranking is about. A shared member therefore has to be changed in four places.
    static void Fields(auto& self, auto&& field)
    {
        field(1, "Rank", self.Rank);
        field(2, "RankChange", self.RankChange);
        field(3, "UniqueID", self.UniqueID);
        field(4, "AccountName", self.AccountName);
        field(5, "AvatarType", self.AvatarType);
        field(6, "AvatarUrl", self.AvatarUrl);
        field(7, "Level", self.Level);
        field(8, "Won", self.Won);
    }
};

struct RankMaxWonMoneyUserInfo {
    uint64_t Rank = 0;
    uint64_t RankChange = 0;
    uint64_t UniqueID = 0;
    Text AccountName;
    uint16_t AvatarType = 0;
    Text AvatarUrl;
    uint16_t Level = 0;
    // Takes the place and number of Won under its own name, so the rows aren't interchangeable
    // although their layouts agree.
    uint64_t MaxWonMoney = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Rank", self.Rank);
        field(2, "RankChange", self.RankChange);
        field(3, "UniqueID", self.UniqueID);
        field(4, "AccountName", self.AccountName);
        field(5, "AvatarType", self.AvatarType);
        field(6, "AvatarUrl", self.AvatarUrl);
        field(7, "Level", self.Level);
        field(8, "MaxWonMoney", self.MaxWonMoney);
    }
};

struct RankSumWonMoneyUserInfo {
    uint64_t Rank = 0;
    uint64_t RankChange = 0;
    uint64_t UniqueID = 0;
    Text AccountName;
    uint16_t AvatarType = 0;
    Text AvatarUrl;
    uint16_t Level = 0;
    uint64_t SumWonMoney = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Rank", self.Rank);
        field(2, "RankChange", self.RankChange);
        field(3, "UniqueID", self.UniqueID);
        field(4, "AccountName", self.AccountName);
        field(5, "AvatarType", self.AvatarType);
        field(6, "AvatarUrl", self.AvatarUrl);
        field(7, "Level", self.Level);
        field(8, "SumWonMoney", self.SumWonMoney);
    }
};

struct RankHotPlayerUserInfo {
    uint64_t Rank = 0;
    uint64_t RankChange = 0;
    uint64_t UniqueID = 0;
    Text AccountName;
    uint16_t AvatarType = 0;
    Text AvatarUrl;
    uint16_t Level = 0;

    // Ends at 7: this ranking sends no figure, so only Rank tells how the players compare.
    static void Fields(auto& self, auto&& field)
    {
        field(1, "Rank", self.Rank);
        field(2, "RankChange", self.RankChange);
        field(3, "UniqueID", self.UniqueID);
        field(4, "AccountName", self.AccountName);
        field(5, "AvatarType", self.AvatarType);
        field(6, "AvatarUrl", self.AvatarUrl);
        field(7, "Level", self.Level);
    }
};
} // namespace Struct

namespace Request {
struct GetAchievementReward {
    static constexpr Binding Wire { Category::REQUEST, Command(143) };

    uint16_t AchievementIdx = 0;

    static void Fields(auto& self, auto&& field) { field(1, "AchievementIdx", self.AchievementIdx); }
};

struct GetRankWeeklyWon {
    // Has no members, so a client can't choose the week; it learns from YearWeek in the answer
    // which one it got. The other three ranking requests are alike.
    static constexpr Binding Wire { Category::REQUEST, Command(124) };
};

struct GetRankWeeklyMaxWonMoney {
    static constexpr Binding Wire { Category::REQUEST, Command(125) };
};

struct GetRankWeeklySumWonMoney {
    static constexpr Binding Wire { Category::REQUEST, Command(126) };
};

struct GetRankWeeklyHotPlayer {
    static constexpr Binding Wire { Category::REQUEST, Command(127) };
};
} // namespace Request

namespace Response {
struct GetAchievementReward {
    static constexpr Binding Wire { Category::RESPONSE, Command(143) };

    // The index isn't returned, so the client has to remember which reward it asked for. 0 is
    // ResultCode::Default and not a success.
    int16_t Result = 0;

    static void Fields(auto& self, auto&& field) { field(1, "Result", self.Result); }
};

// The four rankings of a week.
struct GetRankWeeklyWon {
    // Request and response share 124, and 125 to 127 do the same for the other rankings, so the
    // category has to be looked at too.
    static constexpr Binding Wire { Category::RESPONSE, Command(124) };

    int16_t Result = 0;
    Text YearWeek { Empty }; // the year followed by the week, as digits
    List<RankWonUserInfo> UserInfoList { Empty };

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "YearWeek", self.YearWeek);
        field(3, "UserInfoList", self.UserInfoList);
    }
};

struct GetRankWeeklyMaxWonMoney {
    static constexpr Binding Wire { Category::RESPONSE, Command(125) };

    int16_t Result = 0;
    Text YearWeek { Empty };
    List<RankMaxWonMoneyUserInfo> UserInfoList { Empty };

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "YearWeek", self.YearWeek);
        field(3, "UserInfoList", self.UserInfoList);
    }
};

struct GetRankWeeklySumWonMoney {
    static constexpr Binding Wire { Category::RESPONSE, Command(126) };

    int16_t Result = 0;
    Text YearWeek { Empty };
    List<RankSumWonMoneyUserInfo> UserInfoList { Empty };

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "YearWeek", self.YearWeek);
        field(3, "UserInfoList", self.UserInfoList);
    }
};

struct GetRankWeeklyHotPlayer {
    static constexpr Binding Wire { Category::RESPONSE, Command(127) };

    int16_t Result = 0;
    Text YearWeek { Empty };
    List<RankHotPlayerUserInfo> UserInfoList { Empty };

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "YearWeek", self.YearWeek);
        field(3, "UserInfoList", self.UserInfoList);
    }
};
} // namespace Response

namespace Notify {
struct AchievementList {
    static constexpr Binding Wire { Category::NOTIFY, Command(137) };

    // A list, whereas ChangeAchievement has a single entry under the same number and name, so the
    // command must decide how field 1 is read.
    List<AchievementData> Achievement { Empty };

    static void Fields(auto& self, auto&& field) { field(1, "Achievement", self.Achievement); }
};

struct ChangeAchievement {
    static constexpr Binding Wire { Category::NOTIFY, Command(142) };

    // Opt, so test it before use. The entry's AchievementIdx tells which achievement it is about.
    Opt<AchievementData> Achievement;

    static void Fields(auto& self, auto&& field) { field(1, "Achievement", self.Achievement); }
};
} // namespace Notify

using RankingMessages = MessageList<Struct::AchievementData, Struct::RankWonUserInfo, Struct::RankMaxWonMoneyUserInfo,
    Struct::RankSumWonMoneyUserInfo, Struct::RankHotPlayerUserInfo, Request::GetAchievementReward,
    Request::GetRankWeeklyWon, Request::GetRankWeeklyMaxWonMoney, Request::GetRankWeeklySumWonMoney,
    Request::GetRankWeeklyHotPlayer, Response::GetAchievementReward, Response::GetRankWeeklyWon,
    Response::GetRankWeeklyMaxWonMoney, Response::GetRankWeeklySumWonMoney, Response::GetRankWeeklyHotPlayer,
    Notify::AchievementList, Notify::ChangeAchievement>;
