/*
 * Holds the requests, answers and notices of the timed events as plain structs with default
 * values. Wire binds a struct to a category and a command number, and a request normally shares
 * its number with its answer, as 115 does for DoOverAgainGetState. Fields passes number, name and
 * member of each value to the given function; structs without data leave it out. EventMessages at
 * the end gathers the structs for DescribeFamily, so a new one has to be added there as well.
 */
#pragma once
#include "protocol/Message.h"

// Timed events and their bonuses. Result is a ResultCode.

namespace Request {
// Chooses how long the bonus runs.
struct DoOverAgainSetType {
    static constexpr Binding Wire { Category::REQUEST, Command(116) };

    // Numbered by position, so OneHour is 1 and TwoHour is 2, which here equals the hours.
    // DoOverAgainGetState reuses this enum for its answer, so a change affects both messages.
    enum class Types : uint16_t { None, OneHour, TwoHour };

    // Starts as None; the sender has to choose a period.
    Types Type {};

    static void Fields(auto& self, auto&& field) { field(1, "Type", self.Type); }
};

struct CheckDailyLoginEvent {
    // The binding is the whole message: with no Fields, the command alone says what is asked.
    static constexpr Binding Wire { Category::REQUEST, Command(114) };
};

// The client neither sends it nor handles its response.
struct CheckDailyLoginInARowEvent {
    static constexpr Binding Wire { Category::REQUEST, Command(134) };
};

// Travels as a response.
struct DoOverAgainGetReward {
    // Has the same category and command as Response::DoOverAgainGetReward. The two differ in
    // content: this one is empty, the other carries a Result.
    static constexpr Binding Wire { Category::RESPONSE, Command(118) };
};

struct DoOverAgainGetState {
    static constexpr Binding Wire { Category::REQUEST, Command(115) };
};

struct EventFirstPurchaseBonusInfo {
    static constexpr Binding Wire { Category::REQUEST, Command(144) };
};

struct EventTimeWinLoseBonusGetReward {
    // Carries no amount; the chips paid come back in RewardChip of the answer.
    static constexpr Binding Wire { Category::REQUEST, Command(132) };
};

struct EventTimeWinLoseBonusInfo {
    static constexpr Binding Wire { Category::REQUEST, Command(130) };
};

struct EventValentinesDayInfo {
    static constexpr Binding Wire { Category::REQUEST, Command(138) };
};

struct EventValentinesDayUse {
    // Does not say how many chocolates to use; the answer reports that in UseCount.
    static constexpr Binding Wire { Category::REQUEST, Command(140) };
};
} // namespace Request

namespace Response {
struct CheckDailyLoginEvent {
    static constexpr Binding Wire { Category::RESPONSE, Command(114) };

    // Zero until filled in, like the other numbers here, so a default struct says nothing about
    // whether the server answered.
    int16_t Result = 0;
    uint64_t RewardChip = 0;
    int16_t DayIndex = 0; // of the series of logins; 0 without a bonus

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "RewardChip", self.RewardChip);
        field(3, "DayIndex", self.DayIndex);
    }
};

// CheckDailyLoginEvent with an item added: the first three fields keep their numbers, and
// RewardItemIndex follows as 4.
struct CheckDailyLoginInARowEvent {
    static constexpr Binding Wire { Category::RESPONSE, Command(134) };

    int16_t Result = 0;
    uint64_t RewardChip = 0;
    int16_t DayIndex = 0;
    uint32_t RewardItemIndex = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "RewardChip", self.RewardChip);
        field(3, "DayIndex", self.DayIndex);
        field(4, "RewardItemIndex", self.RewardItemIndex);
    }
};

struct DoOverAgainGetState {
    static constexpr Binding Wire { Category::RESPONSE, Command(115) };

    // None is 0 and so the default. Idle, Process and Claim follow as 1 to 3; inserting a state
    // between them would shift the numbers that both sides exchange.
    enum class States : uint16_t { None, Idle, Process, Claim };

    int16_t Result = 0;
    // Uses the enum of the request, which is why namespace Request has to come before this one.
    Request::DoOverAgainSetType::Types Type {};
    uint16_t Level = 0;
    uint64_t RewardChip = 0;
    uint32_t LeftSec = 0; // of the running period
    States State {}; // None while the bonus is off

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "Type", self.Type);
        field(3, "Level", self.Level);
        field(4, "RewardChip", self.RewardChip);
        field(5, "LeftSec", self.LeftSec);
        field(6, "State", self.State);
    }
};

// Returns only a result, not the period chosen; Type and LeftSec are found in DoOverAgainGetState.
struct DoOverAgainSetType {
    static constexpr Binding Wire { Category::RESPONSE, Command(116) };

    int16_t Result = 0;

    static void Fields(auto& self, auto&& field) { field(1, "Result", self.Result); }
};

struct DoOverAgainGetReward {
    static constexpr Binding Wire { Category::RESPONSE, Command(118) };

    int16_t Result = 0;

    static void Fields(auto& self, auto&& field) { field(1, "Result", self.Result); }
};

struct EventTimeWinLoseBonusInfo {
    static constexpr Binding Wire { Category::RESPONSE, Command(130) };

    int16_t Result = 0;
    // Separate from Result: a request can succeed while the reward is not yet there to be claimed.
    bool IsValidGetRewardChip = false;
    int32_t IntervalSecond = 0; // until the reward can be claimed
    // The total gathered, as opposed to AddRewardChip in EventTimeWinLoseBonusAddReward, which is
    // a single addition.
    uint64_t TotalRewardChip = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "IsValidGetRewardChip", self.IsValidGetRewardChip);
        field(3, "IntervalSecond", self.IntervalSecond);
        field(4, "TotalRewardChip", self.TotalRewardChip);
    }
};

// Gives the chips claimed together with the next waiting time, so the countdown can start anew
// without another EventTimeWinLoseBonusInfo.
struct EventTimeWinLoseBonusGetReward {
    static constexpr Binding Wire { Category::RESPONSE, Command(132) };

    int16_t Result = 0;
    int32_t IntervalSecond = 0; // until the next reward can be claimed
    uint64_t RewardChip = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "IntervalSecond", self.IntervalSecond);
        field(3, "RewardChip", self.RewardChip);
    }
};

struct EventValentinesDayInfo {
    static constexpr Binding Wire { Category::RESPONSE, Command(138) };

    int16_t Result = 0;
    uint64_t CurRemainCount = 0; // chocolates

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "CurRemainCount", self.CurRemainCount);
    }
};

// Chocolates turned into an item.
struct EventValentinesDayUse {
    static constexpr Binding Wire { Category::RESPONSE, Command(140) };

    int16_t Result = 0;
    uint64_t UseCount = 0;
    // What is left, named as in EventValentinesDayInfo and EventValentinesDayAdd, so the same
    // counter can be set from all three.
    uint64_t CurRemainCount = 0;
    // Names the kind of item, while ItemCount says how many of it.
    uint32_t ItemIndex = 0;
    uint64_t ItemCount = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "UseCount", self.UseCount);
        field(3, "CurRemainCount", self.CurRemainCount);
        field(4, "ItemIndex", self.ItemIndex);
        field(5, "ItemCount", self.ItemCount);
    }
};

struct EventFirstPurchaseBonusInfo {
    static constexpr Binding Wire { Category::RESPONSE, Command(144) };

    int16_t Result = 0;
    // Tells whether the bonus has been given already; read it only after checking Result, since
    // false is also the default.
    bool IsRewarded = false;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "IsRewarded", self.IsRewarded);
    }
};
} // namespace Response

namespace Notify {
// The events that are on now.
struct EventList {
    static constexpr Binding Wire { Category::NOTIFY, Command(111) };

    // Plain numbers instead of the enum, so a code without a name can still be held. For example,
    // 7 is ValentinesDay and 8 is FirstPurchaseBonus.
    List<int32_t> EventCodeList; // EventCode values

    static void Fields(auto& self, auto&& field) { field(1, "EventCodeList", self.EventCodeList); }
};

struct StartEvent {
    static constexpr Binding Wire { Category::NOTIFY, Command(112) };

    // Inside the struct this member hides the enum of the same name, so code in here would have to
    // write ::EventCode to reach the enum.
    int32_t EventCode = 0;

    static void Fields(auto& self, auto&& field) { field(1, "EventCode", self.EventCode); }
};

// Same content as StartEvent; only the command, 113 instead of 112, tells an end from a start.
struct EndEvent {
    static constexpr Binding Wire { Category::NOTIFY, Command(113) };

    int32_t EventCode = 0;

    static void Fields(auto& self, auto&& field) { field(1, "EventCode", self.EventCode); }
};

// The server sends it as a response.
struct DoOverAgainTimesUp {
    static constexpr Binding Wire { Category::RESPONSE, Command(117) };

    // Has no Result before it, unlike the structs in namespace Response, so a handler has no code
    // to check first.
    uint16_t Level = 0;
    uint64_t RewardChip = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Level", self.Level);
        field(2, "RewardChip", self.RewardChip);
    }
};

struct EventTimeWinLoseBonusAddReward {
    static constexpr Binding Wire { Category::NOTIFY, Command(131) };

    // The names count from 0: PlayTime is 0, GameWin 1 and GameLose 2. The default therefore
    // already means PlayTime.
    int16_t Type = 0; // an EventTimeWinLoseBonusRewardType
    bool IsValidGetRewardChip = false; // the reward can be claimed now
    uint64_t AddRewardChip = 0;
    uint64_t TotalRewardChip = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Type", self.Type);
        field(2, "IsValidGetRewardChip", self.IsValidGetRewardChip);
        // The numbers go from 2 to 4, so a field's number is not its position here. Keep 4 and 5
        // as they are, since the other side knows the values by them.
        field(4, "AddRewardChip", self.AddRewardChip);
        field(5, "TotalRewardChip", self.TotalRewardChip);
    }
};

// Counts chocolates.
struct EventValentinesDayAdd {
    static constexpr Binding Wire { Category::NOTIFY, Command(139) };

    int16_t Type = 0;
    uint64_t AddCount = 0;
    // Carries the new count beside the amount added, so a receiver can set its counter instead of
    // adding and risking drift.
    uint64_t CurRemainCount = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Type", self.Type);
        field(2, "AddCount", self.AddCount);
        field(3, "CurRemainCount", self.CurRemainCount);
    }
};
} // namespace Notify

using EventMessages = MessageList<Request::DoOverAgainSetType, Request::CheckDailyLoginEvent,
    Request::CheckDailyLoginInARowEvent, Request::DoOverAgainGetReward, Request::DoOverAgainGetState,
    Request::EventFirstPurchaseBonusInfo, Request::EventTimeWinLoseBonusGetReward, Request::EventTimeWinLoseBonusInfo,
    Request::EventValentinesDayInfo, Request::EventValentinesDayUse, Response::CheckDailyLoginEvent,
    Response::CheckDailyLoginInARowEvent, Response::DoOverAgainGetState, Response::DoOverAgainSetType,
    Response::DoOverAgainGetReward, Response::EventTimeWinLoseBonusInfo, Response::EventTimeWinLoseBonusGetReward,
    Response::EventValentinesDayInfo, Response::EventValentinesDayUse, Response::EventFirstPurchaseBonusInfo,
    Notify::EventList, Notify::StartEvent, Notify::EndEvent, Notify::DoOverAgainTimesUp,
    Notify::EventTimeWinLoseBonusAddReward, Notify::EventValentinesDayAdd>;
