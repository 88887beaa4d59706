/*
 * Declares the bodies that the mini games exchange, as plain structs. Wire holds the head under
 * which a message travels, and Fields hands each member to a visitor with its number and name, so
 * that reading, writing and printing share one description. A request and its response have the
 * same command number. The list at the end makes the types one family; its requests stand first,
 * because FindMessageType keeps the first type it meets under a head.
 */
#pragma once
#include "protocol/Message.h"

// The slot machine and video poker. Result is a ResultCode, and cards are text: "Ah Kd".

namespace Request {
struct PlaySlotMachine {
    static constexpr Binding Wire { Category::REQUEST, Command(43) };

    uint16_t SlotMachineType = 0; // the level of bets, a key of the game data
    uint32_t BetMoney = 0;

    // With auto& one function serves the const message that is written or printed and the mutable
    // one that is read. A SlotMachineType of 3 and a BetMoney of 300 travel as 08 03 10 AC 02.
    static void Fields(auto& self, auto&& field)
    {
        field(1, "SlotMachineType", self.SlotMachineType);
        field(2, "BetMoney", self.BetMoney);
    }
};

// The reels have stopped.
struct EndSlotMachine {
    // Without members there is no Fields: VisitFields passes over an empty class, and the body has
    // no bytes.
    static constexpr Binding Wire { Category::REQUEST, Command(44) };
};

// Of the video poker the client uses the deal alone.
struct LoadJacksOrBetter {
    static constexpr Binding Wire { Category::REQUEST, Command(103) };
};

struct DealJacksOrBetter {
    static constexpr Binding Wire { Category::REQUEST, Command(104) };

    // A bet of 0 isn't written at all; the reader leaves the default standing, which has to be 0
    // for that reason.
    uint32_t BetMoney = 0;

    static void Fields(auto& self, auto&& field) { field(1, "BetMoney", self.BetMoney); }
};

struct DrawJacksOrBetter {
    static constexpr Binding Wire { Category::REQUEST, Command(105) };

    // The indexes 0 and 3 go out as 08 00 08 03: in a list zeros are written, so index 0 isn't
    // lost.
    List<int32_t> HoldIndexList;

    static void Fields(auto& self, auto&& field) { field(1, "HoldIndexList", self.HoldIndexList); }
};

struct PlayDoubleUpJacksOrBetter {
    static constexpr Binding Wire { Category::REQUEST, Command(106) };

    // False gives an empty body, the same as a member that was never set.
    bool PlayDoubleUpFlag = false;

    static void Fields(auto& self, auto&& field) { field(1, "PlayDoubleUpFlag", self.PlayDoubleUpFlag); }
};

struct SelectDoubleUpJacksOrBetter {
    static constexpr Binding Wire { Category::REQUEST, Command(107) };

    // Index 0 is left out and comes back as the default. A negative one would take ten bytes after
    // its tag.
    int32_t SelectIndex = 0;

    static void Fields(auto& self, auto&& field) { field(1, "SelectIndex", self.SelectIndex); }
};
} // namespace Request

namespace Response {
struct PlaySlotMachine {
    static constexpr Binding Wire { Category::RESPONSE, Command(43) };

    // Number 1 in each response of this family. It is a plain number to the reader, which checks
    // only that it fits 16 bits.
    int16_t Result = 0;
    uint16_t SlotMachineType = 0;
    uint32_t BetMoney = 0;
    List<uint32_t> RealReelNums; // where each reel stops
    uint32_t PayTableIndex = 0; // 0 when nothing is won
    // Has 64 bits where the bet has 32, so a win may exceed 4,294,967,295.
    uint64_t WinMoney = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "SlotMachineType", self.SlotMachineType);
        field(3, "BetMoney", self.BetMoney);
        field(4, "RealReelNums", self.RealReelNums);
        field(5, "PayTableIndex", self.PayTableIndex);
        field(6, "WinMoney", self.WinMoney);
    }
};

struct EndSlotMachine {
    static constexpr Binding Wire { Category::RESPONSE, Command(44) };

    int16_t Result = 0;
    uint32_t PayTableIndex = 0;
    uint64_t WinMoney = 0;
    uint64_t TodayWinMoney = 0; // this spin included

    // Numbers count within their own message: WinMoney is 3 here but 6 in PlaySlotMachine, so
    // fields can't be carried over from one to the other by name.
    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "PayTableIndex", self.PayTableIndex);
        field(3, "WinMoney", self.WinMoney);
        field(4, "TodayWinMoney", self.TodayWinMoney);
    }
};

struct LoadJacksOrBetter {
    static constexpr Binding Wire { Category::RESPONSE, Command(103) };

    int16_t Result = 0;
    uint32_t BetMoney = 0;
    // No enumeration stands behind this, so values without a meaning pass the reader.
    int16_t State = 0;
    Text Cards;
    Text DoubleUpCard;
    int32_t DoubleUpOrder = 0;
    uint64_t WinMoney = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "BetMoney", self.BetMoney);
        field(3, "State", self.State);
        field(4, "Cards", self.Cards);
        field(5, "DoubleUpCard", self.DoubleUpCard);
        field(6, "DoubleUpOrder", self.DoubleUpOrder);
        field(7, "WinMoney", self.WinMoney);
    }
};

struct DealJacksOrBetter {
    static constexpr Binding Wire { Category::RESPONSE, Command(104) };

    int16_t Result = 0;
    uint32_t BetMoney = 0;
    // A value above 65,535 makes the reader refuse the whole body, not just this member.
    uint16_t BetSize = 0;
    Text Cards;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "BetMoney", self.BetMoney);
        field(3, "BetSize", self.BetSize);
        field(4, "Cards", self.Cards);
    }
};

struct DrawJacksOrBetter {
    static constexpr Binding Wire { Category::RESPONSE, Command(105) };

    int16_t Result = 0;
    List<int32_t> HoldIndexList;
    Text Cards;
    // Narrower than in the slot machine's responses. On the wire both are varints, and only the
    // reader's range check differs.
    uint16_t PayTableIndex = 0;
    uint64_t WinMoney = 0;

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "HoldIndexList", self.HoldIndexList);
        field(3, "Cards", self.Cards);
        field(4, "PayTableIndex", self.PayTableIndex);
        field(5, "WinMoney", self.WinMoney);
    }
};

struct PlayDoubleUpJacksOrBetter {
    static constexpr Binding Wire { Category::RESPONSE, Command(106) };

    int16_t Result = 0;
    bool PlayDoubleUpFlag = false;
    Text DoubleUpCard;
    uint64_t WinMoney = 0;
    uint64_t DoubleUpWinMoney = 0;

    // The printer takes its names from here as well, so renaming one changes the printed text but
    // not the wire.
    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "PlayDoubleUpFlag", self.PlayDoubleUpFlag);
        field(3, "DoubleUpCard", self.DoubleUpCard);
        field(4, "WinMoney", self.WinMoney);
        field(5, "DoubleUpWinMoney", self.DoubleUpWinMoney);
    }
};

struct SelectDoubleUpJacksOrBetter {
    static constexpr Binding Wire { Category::RESPONSE, Command(107) };

    int16_t Result = 0;
    int32_t SelectIndex = 0;
    Text DoubleUpCards;
    uint64_t WinMoney = 0;
    uint64_t DoubleUpWinMoney = 0;

    // The two amounts keep the numbers 4 and 5 that they have in PlayDoubleUpJacksOrBetter.
    static void Fields(auto& self, auto&& field)
    {
        field(1, "Result", self.Result);
        field(2, "SelectIndex", self.SelectIndex);
        field(3, "DoubleUpCards", self.DoubleUpCards);
        field(4, "WinMoney", self.WinMoney);
        field(5, "DoubleUpWinMoney", self.DoubleUpWinMoney);
    }
};
} // namespace Response

namespace Notify {
struct SlotMachineInfo {
    static constexpr Binding Wire { Category::NOTIFY, Command(42) };

    // The same name has number 4 in EndSlotMachine, and is the only member here. At 0 the body is
    // empty.
    uint64_t TodayWinMoney = 0;

    static void Fields(auto& self, auto&& field) { field(1, "TodayWinMoney", self.TodayWinMoney); }
};
} // namespace Notify

using MiniGameMessages = MessageList<Request::PlaySlotMachine, Request::EndSlotMachine, Request::LoadJacksOrBetter,
    Request::DealJacksOrBetter, Request::DrawJacksOrBetter, Request::PlayDoubleUpJacksOrBetter,
    Request::SelectDoubleUpJacksOrBetter, Response::PlaySlotMachine, Response::EndSlotMachine,
    Response::LoadJacksOrBetter, Response::DealJacksOrBetter, Response::DrawJacksOrBetter,
    Response::PlayDoubleUpJacksOrBetter, Response::SelectDoubleUpJacksOrBetter, Notify::SlotMachineInfo>;
