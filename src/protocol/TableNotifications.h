/*
 * Declares what a table tells its players: each notification is a plain struct that pairs a Wire
 * binding, a category and a command number, with a Fields function that passes its members to a
 * visitor, each under a number and a name. As self is deduced, one Fields can serve both a const
 * message and one that is being filled. Structs without a Wire, such as PlayerStateData, travel
 * inside other messages. The list at the end joins them all into one family, so a new struct has
 * to be added there to be described with the rest.
 */
#pragma once
#include "protocol/TableRecords.h"

// What happens at a table while the player sits there.

namespace Notify {
// Somebody took a seat.
struct GameJoinPlayer {
    static constexpr Binding Wire { Category::NOTIFY, Command(25) };

    // Each message with a Wire carries the table number as field 1, so a handler can find the
    // table before it looks at the rest.
    uint32_t TableNumber = 0;
    // Nested whole and not flattened: its own fields count from 1 again and can't clash with the
    // numbers used here.
    PlayerData JoinPlayer;

    // Numbers and names are literals, not derived from the order of the members: moving a member
    // changes nothing here, while altering a number or a name changes what the visitor is given.
    static void Fields(auto& self, auto&& field)
    {
        field(1, "TableNumber", self.TableNumber);
        field(2, "JoinPlayer", self.JoinPlayer);
    }
};

// Has the same four fields under the same numbers as GameStandUpPlayer; only the command, 26
// against 27, tells the two apart.
struct GameLeavePlayer {
    static constexpr Binding Wire { Category::NOTIFY, Command(26) };

    uint32_t TableNumber = 0;
    int32_t SeatNumber = 0;
    uint64_t PlayerUid = 0;
    // A bare int16_t can hold a number that LeaveReason doesn't name, so a cast to the enum
    // doesn't prove the value is a known one.
    int16_t Reason = 0; // a LeaveReason

    static void Fields(auto& self, auto&& field)
    {
        field(1, "TableNumber", self.TableNumber);
        field(2, "SeatNumber", self.SeatNumber);
        field(3, "PlayerUid", self.PlayerUid);
        field(4, "Reason", self.Reason);
    }
};

// A type of its own in spite of the shared layout, because the Wire binding belongs to the type
// and one struct can hold only one command.
struct GameStandUpPlayer {
    static constexpr Binding Wire { Category::NOTIFY, Command(27) };

    uint32_t TableNumber = 0;
    int32_t SeatNumber = 0;
    uint64_t PlayerUid = 0;
    int16_t Reason = 0; // a LeaveReason

    static void Fields(auto& self, auto&& field)
    {
        field(1, "TableNumber", self.TableNumber);
        field(2, "SeatNumber", self.SeatNumber);
        field(3, "PlayerUid", self.PlayerUid);
        field(4, "Reason", self.Reason);
    }
};

// Has no Wire and so no command of its own; GameChangePlayerState carries it in a list.
struct PlayerStateData {
    uint64_t PlayerUid = 0;
    // Separate from PlayState below. Both are uint16_t, so the compiler won't notice when they are
    // swapped.
    uint16_t PlayerState = 0;
    uint16_t PlayState = 0; // a PlayerPlayState

    static void Fields(auto& self, auto&& field)
    {
        field(1, "PlayerUid", self.PlayerUid);
        field(2, "PlayerState", self.PlayerState);
        field(3, "PlayState", self.PlayState);
    }
};

struct GameChangePlayerState {
    static constexpr Binding Wire { Category::NOTIFY, Command(28) };

    uint32_t TableNumber = 0;
    // A list, so one message can report new states for several players of the table.
    List<PlayerStateData> PlayersState { Empty };

    static void Fields(auto& self, auto&& field)
    {
        field(1, "TableNumber", self.TableNumber);
        field(2, "PlayersState", self.PlayersState);
    }
};

struct GameExchangeStackPlayer {
    static constexpr Binding Wire { Category::NOTIFY, Command(29) };

    uint32_t TableNumber = 0;
    int32_t SeatNumber = 0;
    uint64_t PlayerUid = 0;
    uint64_t StackMoney = 0; // after the exchange

    static void Fields(auto& self, auto&& field)
    {
        field(1, "TableNumber", self.TableNumber);
        field(2, "SeatNumber", self.SeatNumber);
        field(3, "PlayerUid", self.PlayerUid);
        field(4, "StackMoney", self.StackMoney);
    }
};

// Laid out like GameCloseBettingRound, but bound to command 30 where that one has 37. The two are
// independent types, so a field added to one doesn't reach the other.
struct GameSyncMoney {
    static constexpr Binding Wire { Category::NOTIFY, Command(30) };

    uint32_t TableNumber = 0;
    uint64_t TablePot = 0;
    List<PlayerMoney> PlayersMoney { Empty };

    static void Fields(auto& self, auto&& field)
    {
        field(1, "TableNumber", self.TableNumber);
        field(2, "TablePot", self.TablePot);
        field(3, "PlayersMoney", self.PlayersMoney);
    }
};

struct GameChangeRoundState {
    // The commands step from 30 to 32 here. The numbers are written out one by one, so closing the
    // gap would shift the bindings of this message and of those after it.
    static constexpr Binding Wire { Category::NOTIFY, Command(32) };

    uint32_t TableNumber = 0;
    // Counts in GameRound, the next member in GameBettingRound. Both are int16_t, so mixing up the
    // two scales compiles without a word.
    int16_t TableRoundState = 0; // a GameRound
    int16_t TableBettingRoundState = 0; // a GameBettingRound

    static void Fields(auto& self, auto&& field)
    {
        field(1, "TableNumber", self.TableNumber);
        field(2, "TableRoundState", self.TableRoundState);
        field(3, "TableBettingRoundState", self.TableBettingRoundState);
    }
};

struct GameChangeTablePosition {
    static constexpr Binding Wire { Category::NOTIFY, Command(33) };

    uint32_t TableNumber = 0;
    // The positions come as one record, so a new dealer arrives together with the blinds that
    // belong to him.
    Struct::TablePositionData TablePosition;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "TableNumber", self.TableNumber);
        field(2, "TablePosition", self.TablePosition);
    }
};

struct GameChangeTableBlindMoney {
    static constexpr Binding Wire { Category::NOTIFY, Command(34) };

    uint32_t TableNumber = 0;
    Struct::TableBlindMoneyData TableBlindMoney;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "TableNumber", self.TableNumber);
        field(2, "TableBlindMoney", self.TableBlindMoney);
    }
};

// A player's turn begins.
struct GameStartBettingPlayer {
    static constexpr Binding Wire { Category::NOTIFY, Command(35) };

    uint32_t TableNumber = 0;
    // Names the seat and no player, while GameFinishBettingPlayer names the player and no seat.
    // Matching the start of a turn with its end takes the seating known from elsewhere.
    int32_t CurrentBettingSeatNumber = 0;
    // Shares its unit with BettingLimitMillisec: 6000 remaining of a limit of 15000 means that two
    // fifths of the time are left.
    int32_t CurrentBettingRemainingMillisec = 0;
    int32_t BettingLimitMillisec = 0;
    uint64_t HighestBetMoney = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "TableNumber", self.TableNumber);
        field(2, "CurrentBettingSeatNumber", self.CurrentBettingSeatNumber);
        field(3, "CurrentBettingRemainingMillisec", self.CurrentBettingRemainingMillisec);
        field(4, "BettingLimitMillisec", self.BettingLimitMillisec);
        field(5, "HighestBetMoney", self.HighestBetMoney);
    }
};

struct GameFinishBettingPlayer {
    static constexpr Binding Wire { Category::NOTIFY, Command(36) };

    uint32_t TableNumber = 0;
    uint64_t PlayerUid = 0;
    uint16_t BetAction = 0; // a GameAction
    // Not an increment: a player who had bet 200 on this street and adds 300 is reported with 500.
    // Adding that to the earlier 200 would count them twice.
    uint64_t BetMoney = 0; // his whole bet of the street, this action included
    uint64_t RemainStackMoney = 0;
    uint64_t HighestBetMoney = 0;
    int16_t HoldemRound = 0; // a GameRound

    static void Fields(auto& self, auto&& field)
    {
        field(1, "TableNumber", self.TableNumber);
        field(2, "PlayerUid", self.PlayerUid);
        field(3, "BetAction", self.BetAction);
        field(4, "BetMoney", self.BetMoney);
        field(5, "RemainStackMoney", self.RemainStackMoney);
        field(6, "HighestBetMoney", self.HighestBetMoney);
        field(7, "HoldemRound", self.HoldemRound);
    }
};

// The bets were gathered into the pot.
struct GameCloseBettingRound {
    static constexpr Binding Wire { Category::NOTIFY, Command(37) };

    uint32_t TableNumber = 0;
    uint64_t TablePot = 0;
    List<PlayerMoney> PlayersMoney { Empty };

    static void Fields(auto& self, auto&& field)
    {
        field(1, "TableNumber", self.TableNumber);
        field(2, "TablePot", self.TablePot);
        field(3, "PlayersMoney", self.PlayersMoney);
    }
};

// Cards are dealt, or shown at the end.
struct GamePlayerPocketCard {
    static constexpr Binding Wire { Category::NOTIFY, Command(38) };

    uint32_t TableNumber = 0;
    // Tells the two uses apart: false, the default, for a deal and true for hands shown at the
    // end.
    bool IsShowdown = false;
    // Entries go by player id, unlike the money lists, which go by seat.
    List<PocketCardData> PocketCards { Empty };

    static void Fields(auto& self, auto&& field)
    {
        field(1, "TableNumber", self.TableNumber);
        field(2, "IsShowdown", self.IsShowdown);
        field(3, "PocketCards", self.PocketCards);
    }
};

struct GameCommunityCard {
    static constexpr Binding Wire { Category::NOTIFY, Command(39) };

    uint32_t TableNumber = 0;
    // Replaces the text shown before: after "Ah Kd 7c" comes "Ah Kd 7c 2s" and not "2s" alone, so
    // appending it would repeat the flop.
    Text CommunityCards; // the whole board, "Ah Kd 7c"

    static void Fields(auto& self, auto&& field)
    {
        field(1, "TableNumber", self.TableNumber);
        field(2, "CommunityCards", self.CommunityCards);
    }
};

// Has no Wire; GameRoundResult carries one or more of these, each for a seat.
struct RoundResultData {
    int32_t SeatNumber = 0;
    // Zero is the default too, so an entry whose ranking is left alone names no hand.
    int16_t Ranking = 0; // 0 when no hand is to be named
    int16_t HandType = 0;
    // His share and not the whole pot: when two players split 1000 evenly, each entry says 500.
    uint64_t PotMoney = 0; // what he wins of it
    Text Combinations; // the cards of his best hand

    static void Fields(auto& self, auto&& field)
    {
        field(1, "SeatNumber", self.SeatNumber);
        field(2, "Ranking", self.Ranking);
        field(3, "HandType", self.HandType);
        field(4, "PotMoney", self.PotMoney);
        field(5, "Combinations", self.Combinations);
    }
};

struct GameRoundResult {
    static constexpr Binding Wire { Category::NOTIFY, Command(40) };

    uint32_t TableNumber = 0;
    List<RoundResultData> RoundResult { Empty };

    static void Fields(auto& self, auto&& field)
    {
        field(1, "TableNumber", self.TableNumber);
        field(2, "RoundResult", self.RoundResult);
    }
};
} // namespace Notify

using TableNotifications = MessageList<Notify::GameJoinPlayer, Notify::GameLeavePlayer, Notify::GameStandUpPlayer,
    Notify::PlayerStateData, Notify::GameChangePlayerState, Notify::GameExchangeStackPlayer, Notify::GameSyncMoney,
    Notify::GameChangeRoundState, Notify::GameChangeTablePosition, Notify::GameChangeTableBlindMoney,
    Notify::GameStartBettingPlayer, Notify::GameFinishBettingPlayer, Notify::GameCloseBettingRound,
    Notify::GamePlayerPocketCard, Notify::GameCommunityCard, Notify::RoundResultData, Notify::GameRoundResult>;
