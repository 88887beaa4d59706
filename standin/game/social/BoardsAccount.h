#pragma once
#include <algorithm>

#include "protocol/Message.h"

// What counts on the weekly leaderboards, for this week and the one before.
struct BoardsAccount {
    struct Scores {
        uint32_t Week = 0; // since 1970
        uint64_t HandsWon = 0, BiggestPot = 0, ChipsWon = 0, Presents = 0;

        static void Fields(auto& self, auto&& field)
        {
            field(1, "Week", self.Week);
            field(2, "HandsWon", self.HandsWon);
            field(3, "BiggestPot", self.BiggestPot);
            field(4, "ChipsWon", self.ChipsWon);
            field(5, "Presents", self.Presents);
        }
    };
    Struct::List<Scores> Weeks;

    static void Fields(auto& self, auto&& field) { field(1, "Weeks", self.Weeks); }
};
