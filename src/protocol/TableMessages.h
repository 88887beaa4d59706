#pragma once
#include "protocol/TableRecords.h"

// To get to a table, and to play there. Result is a ResultCode.

namespace Request {
// Asks for a seat at any table of this kind. Notify::JoinTable opens the table, not the response.
struct JoinGame {
    static constexpr Binding Wire { Category::REQUEST, Command(16) };

    int16_t Type = 0; // a Poker
    int16_t Rule = 0; // a GameRule
    int16_t Players = 0; // a GamePlayers
    int16_t Speed = 0; // a GameSpeed
    int16_t BuyinIdx = 0; // -1 for no level chosen
    uint64_t BuyinMoney = 0; // 0 leaves it to the server
    int32_t SeatNumber = 0; // -1 for any

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Type", self.Type);
        field(2, "Rule", self.Rule);
        field(3, "Players", self.Players);
        field(4, "Speed", self.Speed);
        field(5, "BuyinIdx", self.BuyinIdx);
        field(6, "BuyinMoney", self.BuyinMoney);
        field(7, "SeatNumber", self.SeatNumber);
    }
};

// Asks for a seat at one table.
struct JoinGameDirect {
    static constexpr Binding Wire { Category::REQUEST, Command(102) };

    uint32_t TableNumber = 0;
    uint64_t BuyinMoney = 0; // 0 leaves it to the server
    int32_t SeatNumber = 0; // -1 for any

    static void Fields(auto& self, auto&& field)
    {
        field(1, "TableNumber", self.TableNumber);
        field(2, "BuyinMoney", self.BuyinMoney);
        field(3, "SeatNumber", self.SeatNumber);
    }
};

// The client never sends it, but handles its response.
struct JoinGameInObserver {
    static constexpr Binding Wire { Category::REQUEST, Command(23) };

    uint32_t TableNumber = 0;
    uint64_t BuyinMoney = 0;
    int32_t SeatNumber = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "TableNumber", self.TableNumber);
        field(2, "BuyinMoney", self.BuyinMoney);
        field(3, "SeatNumber", self.SeatNumber);
    }
};

struct BuyinGame {
    static constexpr Binding Wire { Category::REQUEST, Command(109) };

    uint32_t TableNumber = 0;
    int32_t SeatNumber = 0;
    uint64_t BuyinMoney = 0;
    int16_t BuyinType = 0;
    bool AutoRebuyin = false;
    bool AutoTopOff = false;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "TableNumber", self.TableNumber);
        field(2, "SeatNumber", self.SeatNumber);
        field(3, "BuyinMoney", self.BuyinMoney);
        field(4, "BuyinType", self.BuyinType);
        field(5, "AutoRebuyin", self.AutoRebuyin);
        field(6, "AutoTopOff", self.AutoTopOff);
    }
};

// The client never sends it, but handles its response.
struct RebuyinGame {
    static constexpr Binding Wire { Category::REQUEST, Command(22) };

    uint32_t TableNumber = 0;
    uint64_t BuyinMoney = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "TableNumber", self.TableNumber);
        field(2, "BuyinMoney", self.BuyinMoney);
    }
};

// Sets the player's stack at the table to an amount.
struct ExchangeStack {
    static constexpr Binding Wire { Category::REQUEST, Command(41) };

    uint32_t TableNumber = 0;
    uint64_t RequestStack = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "TableNumber", self.TableNumber);
        field(2, "RequestStack", self.RequestStack);
    }
};

struct StandUpGame {
    static constexpr Binding Wire { Category::REQUEST, Command(18) };

    uint32_t TableNumber = 0;

    static void Fields(auto& self, auto&& field) { field(1, "TableNumber", self.TableNumber); }
};

struct LeaveGame {
    static constexpr Binding Wire { Category::REQUEST, Command(17) };

    uint32_t TableNumber = 0;

    static void Fields(auto& self, auto&& field) { field(1, "TableNumber", self.TableNumber); }
};

// Sends what the player does in his turn.
struct CommandBetting {
    static constexpr Binding Wire { Category::REQUEST, Command(20) };

    uint32_t TableNumber = 0;
    uint16_t BetAction = 0; // a GameAction
    uint64_t BetMoney = 0; // chips; 0 with fold and check

    static void Fields(auto& self, auto&& field)
    {
        field(1, "TableNumber", self.TableNumber);
        field(2, "BetAction", self.BetAction);
        field(3, "BetMoney", self.BetMoney);
    }
};

// Sent after a pause: the table's view takes events again when the response comes.
struct UnlockUpdateUI {
    static constexpr Binding Wire { Category::REQUEST, Command(15) };

    uint32_t TableNumber = 0;

    static void Fields(auto& self, auto&& field) { field(1, "TableNumber", self.TableNumber); }
};
} // namespace Request

namespace Response {
struct JoinGame {
    static constexpr Binding Wire { Category::RESPONSE, Command(16) };

    int16_t Result = 0;
    uint32_t TableNumber = 0;
    int16_t Rule = 0; // with BuyinIdx, tells how much was missing after ShortMoney
    int16_t BuyinIdx = 0; // -1 for the cheapest

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "TableNumber", self.TableNumber);
        field(3, "Rule", self.Rule);
        field(4, "BuyinIdx", self.BuyinIdx);
    }
};

struct JoinGameDirect {
    static constexpr Binding Wire { Category::RESPONSE, Command(102) };

    int16_t Result = 0;
    uint32_t TableNumber = 0;
    int16_t Rule = 0; // as in JoinGame
    int16_t BuyinIdx = 0; // -1 for the cheapest

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "TableNumber", self.TableNumber);
        field(3, "Rule", self.Rule);
        field(4, "BuyinIdx", self.BuyinIdx);
    }
};

struct JoinGameInObserver {
    static constexpr Binding Wire { Category::RESPONSE, Command(23) };

    int16_t Result = 0;
    uint32_t TableNumber = 0;
    uint64_t PlayerUid = 0;
    uint64_t BuyinMoney = 0; // his new stack, or what was asked for

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "TableNumber", self.TableNumber);
        field(3, "PlayerUid", self.PlayerUid);
        field(4, "BuyinMoney", self.BuyinMoney);
    }
};

// The server sends it as a request.
struct BuyinGame {
    static constexpr Binding Wire { Category::REQUEST, Command(109) };

    int16_t Result = 0;
    uint32_t TableNumber = 0;
    uint64_t PlayerUid = 0;
    uint64_t BuyinMoney = 0; // bought in, or asked for

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "TableNumber", self.TableNumber);
        field(3, "PlayerUid", self.PlayerUid);
        field(4, "BuyinMoney", self.BuyinMoney);
    }
};

struct RebuyinGame {
    static constexpr Binding Wire { Category::RESPONSE, Command(22) };

    int16_t Result = 0;
    uint64_t PlayerUid = 0;
    uint32_t TableNumber = 0;
    uint64_t BuyinMoney = 0; // his new stack, or what was asked for

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "PlayerUid", self.PlayerUid);
        field(3, "TableNumber", self.TableNumber);
        field(4, "BuyinMoney", self.BuyinMoney);
    }
};

struct ExchangeStack {
    static constexpr Binding Wire { Category::RESPONSE, Command(41) };

    int16_t Result = 0;
    uint64_t PlayerUid = 0;
    uint32_t TableNumber = 0;
    uint64_t Stack = 0; // set, or asked for

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "PlayerUid", self.PlayerUid);
        field(3, "TableNumber", self.TableNumber);
        field(4, "Stack", self.Stack);
    }
};

struct StandUpGame {
    static constexpr Binding Wire { Category::RESPONSE, Command(18) };

    int16_t Result = 0;
    uint32_t TableNumber = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "TableNumber", self.TableNumber);
    }
};

struct LeaveGame {
    static constexpr Binding Wire { Category::RESPONSE, Command(17) };

    int16_t Result = 0;
    uint32_t TableNumber = 0;
    int32_t SeatNumber = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "TableNumber", self.TableNumber);
        field(3, "SeatNumber", self.SeatNumber);
    }
};

// What the action did comes with the table's notifications.
struct CommandBetting {
    static constexpr Binding Wire { Category::RESPONSE, Command(20) };

    int16_t Result = 0;
    uint32_t TableNumber = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "TableNumber", self.TableNumber);
    }
};

struct UnlockUpdateUI {
    static constexpr Binding Wire { Category::RESPONSE, Command(15) };

    uint32_t TableNumber = 0;

    static void Fields(auto& self, auto&& field) { field(1, "TableNumber", self.TableNumber); }
};
} // namespace Response

namespace Notify {
// Opens a table. All else about the table comes after it.
struct JoinTable {
    static constexpr Binding Wire { Category::NOTIFY, Command(24) };

    uint32_t TableNumber = 0;
    TableConditionData Condition;
    bool IsRejoin = false;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "TableNumber", self.TableNumber);
        field(2, "Condition", self.Condition);
        field(3, "IsRejoin", self.IsRejoin);
    }
};

// A seated player has run out of chips.
struct NeedRebuyin {
    static constexpr Binding Wire { Category::NOTIFY, Command(21) };

    uint32_t TableNumber = 0;
    uint64_t PlayerUid = 0;
    int16_t BuyinIdx = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "TableNumber", self.TableNumber);
        field(2, "PlayerUid", self.PlayerUid);
        field(3, "BuyinIdx", self.BuyinIdx);
    }
};

// All there is to know of a table's hand; replaces what the client holds.
struct HoldemTablePlayData {
    static constexpr Binding Wire { Category::NOTIFY, Command(31) };

    uint32_t TableNumber = 0;
    int16_t TableRoundState = 0; // a GameRound
    Struct::TablePositionData TablePosition;
    Struct::TableBlindMoneyData TableBlindMoney;
    uint64_t TablePotAmountMoney = 0;
    Text TableCommunityCards; // "Ah Kd 7c"
    int32_t CurrentBettingSeatNumber = 0;
    int32_t CurrentBettingRemainingMillisec = 0;
    int32_t BettingLimitMillisec = 0;
    uint64_t HighestBetMoney = 0;
    List<PlayerData> PlayersData { Empty }; // every seat that isn't named is empty
    int16_t TableBettingRoundState = 0; // a GameBettingRound

    static void Fields(auto& self, auto&& field)
    {
        field(1, "TableNumber", self.TableNumber);
        field(2, "TableRoundState", self.TableRoundState);
        field(3, "TablePosition", self.TablePosition);
        field(4, "TableBlindMoney", self.TableBlindMoney);
        field(5, "TablePotAmountMoney", self.TablePotAmountMoney);
        field(6, "TableCommunityCards", self.TableCommunityCards);
        field(7, "CurrentBettingSeatNumber", self.CurrentBettingSeatNumber);
        field(8, "CurrentBettingRemainingMillisec", self.CurrentBettingRemainingMillisec);
        field(9, "BettingLimitMillisec", self.BettingLimitMillisec);
        field(10, "HighestBetMoney", self.HighestBetMoney);
        field(11, "PlayersData", self.PlayersData);
        field(12, "TableBettingRoundState", self.TableBettingRoundState);
    }
};

struct RewardTournamentPrize {
    static constexpr Binding Wire { Category::NOTIFY, Command(98) };

    uint32_t TableNumber = 0;
    uint64_t PlayerUid = 0;
    int16_t Ranking = 0; // his final place
    uint64_t Prize = 0;
    bool IsOnLeave = false; // he has left the table already

    static void Fields(auto& self, auto&& field)
    {
        field(1, "TableNumber", self.TableNumber);
        field(2, "PlayerUid", self.PlayerUid);
        field(3, "Ranking", self.Ranking);
        field(4, "Prize", self.Prize);
        field(5, "IsOnLeave", self.IsOnLeave);
    }
};
} // namespace Notify

using TableMessages = MessageList<Request::JoinGame, Request::JoinGameDirect, Request::JoinGameInObserver,
    Request::BuyinGame, Request::RebuyinGame, Request::ExchangeStack, Request::StandUpGame, Request::LeaveGame,
    Request::CommandBetting, Request::UnlockUpdateUI, Response::JoinGame, Response::JoinGameDirect,
    Response::JoinGameInObserver, Response::BuyinGame, Response::RebuyinGame, Response::ExchangeStack,
    Response::StandUpGame, Response::LeaveGame, Response::CommandBetting, Response::UnlockUpdateUI, Notify::JoinTable,
    Notify::NeedRebuyin, Notify::HoldemTablePlayData, Notify::RewardTournamentPrize>;
