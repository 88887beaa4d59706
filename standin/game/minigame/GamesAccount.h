#pragma once
#include "protocol/TableMessages.h"

// Won already, but paid only when the player has seen it.
struct OwedWin {
    uint64_t Chips = 0;
    uint32_t Round = 0; // counts them, so that none is paid twice

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Chips", self.Chips);
        field(2, "Round", self.Round);
    }
};

// What the games keep of a player.
struct GamesAccount {
    OwedWin Slot, Cards;
    Struct::Text SlotDate; // the day of the winnings, UTC
    uint64_t SlotTodayWin = 0;
    Notify::RewardTournamentPrize MissedPrize; // of a tournament that ended for him while he was away

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Slot", self.Slot);
        field(2, "Cards", self.Cards);
        field(3, "SlotDate", self.SlotDate);
        field(4, "SlotTodayWin", self.SlotTodayWin);
        field(5, "MissedPrize", self.MissedPrize);
    }
};
