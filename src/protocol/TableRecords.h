/*
 * Defines the records that table messages share. None has a Wire binding, so they go out as fields
 * of other messages and not by themselves. Each passes its members to a visitor through Fields,
 * with numbers that start from 1 in each record, and a record can nest another by passing it as a
 * single field, as TableSummary does with its condition.
 */
#pragma once
#include "protocol/Message.h"

// What several messages say of a table and its players. Money is chips, and cards are text: "Ah Kd".

namespace Struct {
// A seated player.
struct PlayerData {
    uint64_t PlayerUid = 0;
    int32_t SeatNumber = 0;
    Text AccountName;
    Text AvatarUrl;
    uint16_t AvatarType = 0;
    // A different state from PlayState below, though both have the same type; keep fields 6 and 7
    // apart.
    uint16_t PlayerState = 0;
    uint16_t PlayState = 0; // a PlayerPlayState
    uint64_t StackMoney = 0;
    uint16_t BetAction = 0; // a GameAction, the last one
    uint64_t BetMoney = 0;
    // One string for the whole hand, so the field stays the same however many cards it names.
    Text PocketCards;
    uint32_t TableItemIndex = 0; // what stands at his seat

    static void Fields(auto& self, auto&& field)
    {
        field(1, "PlayerUid", self.PlayerUid);
        field(2, "SeatNumber", self.SeatNumber);
        field(3, "AccountName", self.AccountName);
        field(4, "AvatarUrl", self.AvatarUrl);
        field(5, "AvatarType", self.AvatarType);
        field(6, "PlayerState", self.PlayerState);
        field(7, "PlayState", self.PlayState);
        field(8, "StackMoney", self.StackMoney);
        field(9, "BetAction", self.BetAction);
        field(10, "BetMoney", self.BetMoney);
        field(11, "PocketCards", self.PocketCards);
        field(12, "TableItemIndex", self.TableItemIndex);
    }
};

// Goes by seat and holds no player id, so a reader has to know who sits where.
struct PlayerMoney {
    int32_t SeatNumber = 0;
    uint64_t StackMoney = 0;
    uint64_t BetMoney = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "SeatNumber", self.SeatNumber);
        field(2, "StackMoney", self.StackMoney);
        field(3, "BetMoney", self.BetMoney);
    }
};

// Goes by player id and holds no seat, the opposite of PlayerMoney.
struct PocketCardData {
    uint64_t PlayerUid = 0;
    Text PocketCards;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "PlayerUid", self.PlayerUid);
        field(2, "PocketCards", self.PocketCards);
    }
};

// Seat numbers.
struct TablePositionData {
    int32_t Dealer = 0;
    // The big blind precedes the small one here, in the members and in the field numbers;
    // TableBlindMoneyData has them the other way round. Filled by position, { 1, 3, 2, 4 } means
    // dealer 1, big blind 3 and small blind 2.
    int32_t BigBlind = 0;
    int32_t SmallBlind = 0;
    int32_t UnderTheGun = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Dealer", self.Dealer);
        field(2, "BigBlind", self.BigBlind);
        field(3, "SmallBlind", self.SmallBlind);
        field(4, "UnderTheGun", self.UnderTheGun);
    }
};

struct TableBlindMoneyData {
    uint64_t SmallBlindMoney = 0;
    uint64_t BigBlindMoney = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "SmallBlindMoney", self.SmallBlindMoney);
        field(2, "BigBlindMoney", self.BigBlindMoney);
    }
};

// What a TableCondition is made of.
struct TableConditionData {
    // This and the next three hold enum values as plain int16_t, so the compiler won't catch two
    // of them swapped.
    int16_t Game = 0; // a Poker
    int16_t Rule = 0; // a GameRule
    int16_t Speed = 0; // a GameSpeed
    int16_t Players = 0; // a GamePlayers
    // An index and not an amount of chips.
    int16_t BuyinIdx = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Game", self.Game);
        field(2, "Rule", self.Rule);
        field(3, "Speed", self.Speed);
        field(4, "Players", self.Players);
        field(5, "BuyinIdx", self.BuyinIdx);
    }
};

struct TableSummary {
    uint32_t TableNumber = 0;
    TableConditionData Condition;
    // A head count, whereas Condition.Players is a GamePlayers value; don't compare the two
    // directly.
    int16_t CurrPlayers = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "TableNumber", self.TableNumber);
        field(2, "Condition", self.Condition);
        field(3, "CurrPlayers", self.CurrPlayers);
    }
};

// No message carries it.
struct BetMoneyInfo {
    // The record is still listed in TableRecords, so it is described with its family.
    uint64_t PlayerUid = 0;
    int32_t SeatNumber = 0;
    uint64_t BetMoney = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "PlayerUid", self.PlayerUid);
        field(2, "SeatNumber", self.SeatNumber);
        field(3, "BetMoney", self.BetMoney);
    }
};
} // namespace Struct

using TableRecords =
    MessageList<Struct::PlayerData, Struct::PlayerMoney, Struct::PocketCardData, Struct::TablePositionData,
        Struct::TableBlindMoneyData, Struct::TableConditionData, Struct::TableSummary, Struct::BetMoneyInfo>;
