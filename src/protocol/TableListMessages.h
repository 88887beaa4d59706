/*
 * Declares the messages that list tables, look into one of them, change channels and report where
 * the player sits. A response has the command number of its request and differs in category. The
 * client gets table numbers from the list or the login notice, and a number is then enough to ask
 * who sits there. Fields names the members for the codec, and TableListMessages gathers the types
 * into one family.
 */
#pragma once
#include "protocol/TableRecords.h"

// Which tables there are, and at which of them the player sits. Result is a ResultCode.

namespace Request {
// Asks for the open tables of a kind.
struct HoldemTableSummaryList {
    static constexpr Binding Wire { Category::REQUEST, Command(95) };

    // The filter has no game type, unlike TableCondition. The values travel as plain int16_t, so
    // enums have to be cast on the way in, and BuyinIdx is narrower than the int32_t in
    // TableCondition.
    int16_t Rule = 0; // a GameRule
    int16_t Players = 0; // a GamePlayers
    int16_t Speed = 0; // a GameSpeed
    int16_t BuyinIdx = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Rule", self.Rule);
        field(2, "Players", self.Players);
        field(3, "Speed", self.Speed);
        field(4, "BuyinIdx", self.BuyinIdx);
    }
    // Compares all four members, so two requests are equal only if they ask for the same kind of
    // table.
    bool operator==(const HoldemTableSummaryList&) const = default;
};

// Asks who sits at a table.
struct HoldemTablePlayInfo {
    static constexpr Binding Wire { Category::REQUEST, Command(96) };

    uint32_t TableNumber = 0;

    static void Fields(auto& self, auto&& field) { field(1, "TableNumber", self.TableNumber); }
};

// The client changes no channels.
struct ChangeChannel {
    static constexpr Binding Wire { Category::REQUEST, Command(11) };

    int32_t ChannelNo = 0;

    static void Fields(auto& self, auto&& field) { field(1, "ChannelNo", self.ChannelNo); }
};

// Names a friend instead of a channel, so the sender needn't know the channel number.
struct ChangeChannelToFriend {
    static constexpr Binding Wire { Category::REQUEST, Command(12) };

    uint64_t FriendUniqueID = 0;

    static void Fields(auto& self, auto&& field) { field(1, "FriendUniqueID", self.FriendUniqueID); }
};
} // namespace Request

namespace Response {
// Doesn't repeat the filter. Whoever has asked for more than one kind must remember the request to
// know what the list shows.
struct HoldemTableSummaryList {
    static constexpr Binding Wire { Category::RESPONSE, Command(95) };

    int16_t Result = 0;
    List<TableSummary> TableSummaryList { Empty };

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "TableSummaryList", self.TableSummaryList);
    }
};

struct HoldemTablePlayInfo {
    static constexpr Binding Wire { Category::RESPONSE, Command(96) };

    int16_t Result = 0;
    // Repeats the number from the request, so a late answer about another table can be recognised.
    uint32_t TableNumber = 0;
    int16_t Players = 0;
    List<PlayerData> PlayerDatas { Empty };

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "TableNumber", self.TableNumber);
        field(3, "Players", self.Players);
        field(4, "PlayerDatas", self.PlayerDatas);
    }
};

struct ChangeChannel {
    static constexpr Binding Wire { Category::RESPONSE, Command(11) };

    int16_t Result = 0;
    int32_t ChannelNo = 0;
    bool ReconnectFlag = false;
    Secret AccessKey;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "ChannelNo", self.ChannelNo);
        field(3, "ReconnectFlag", self.ReconnectFlag);
        field(4, "AccessKey", self.AccessKey);
    }
};

// Gives back the friend's id but no channel number, unlike ChangeChannel.
struct ChangeChannelToFriend {
    static constexpr Binding Wire { Category::RESPONSE, Command(12) };

    int16_t Result = 0;
    uint64_t FriendUniqueID = 0;
    bool ReconnectFlag = false;
    Secret AccessKey;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "FriendUniqueID", self.FriendUniqueID);
        field(3, "ReconnectFlag", self.ReconnectFlag);
        field(4, "AccessKey", self.AccessKey);
    }
};
} // namespace Response

namespace Notify {
// The tables at which the player still sits; ends every login.
struct HoldemPlayTableList {
    static constexpr Binding Wire { Category::NOTIFY, Command(90) };

    // Holds numbers only; what goes on at the tables comes in other messages. The list starts out
    // as Empty, so a player who sits nowhere needs no special case.
    List<uint32_t> TableNumberList { Empty };

    static void Fields(auto& self, auto&& field) { field(1, "TableNumberList", self.TableNumberList); }
};
} // namespace Notify

using TableListMessages =
    MessageList<Request::HoldemTableSummaryList, Request::HoldemTablePlayInfo, Request::ChangeChannel,
        Request::ChangeChannelToFriend, Response::HoldemTableSummaryList, Response::HoldemTablePlayInfo,
        Response::ChangeChannel, Response::ChangeChannelToFriend, Notify::HoldemPlayTableList>;
