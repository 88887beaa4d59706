#pragma once
#include <algorithm>

#include "protocol/Message.h"

// What the achievements count, by their numbers in the game data.
enum class Feat : uint16_t {
    HandWon = 11,
    AllinWon = 12,
    RoyalFlush = 13,
    Day = 21, // on which he came
    Level = 22,
    Chips = 23,
    Chat = 31, // tables where he said something
    Present = 32, // that he gave
    Friend = 33,
    SlotWon = 41,
    SitAndGoPrize = 42,
    Hand = 43
};

// How far a player has come with his achievements. Whoever lets him do one of these things counts it; all else follows
// when his account is saved:
//
//   ++player.Account.Achievements[Feat::Present];
struct AchievementsAccount {
    Struct::Map<uint64_t> Counts; // by Feat
    Struct::List<uint16_t> Paid; // whose reward he has got
    Struct::Text LastDay; // on which he came
    Struct::List<uint32_t> ChatTables;

    uint64_t& operator[](Feat feat)
    {
        for (size_t i = 0; i < Counts.size(); ++i) {
            if ((*Counts)[i].Key == uint16_t(feat))
                return (*Counts)[i].Value;
        }
        return Counts.Add({ uint16_t(feat), 0 }).Value;
    }
    void CountChat(uint32_t table)
    {
        if (std::find(ChatTables.begin(), ChatTables.end(), table) != ChatTables.end())
            return;
        ChatTables.Add(table);
        ++(*this)[Feat::Chat];
    }
    bool IsPaid(Feat feat) const { return std::find(Paid.begin(), Paid.end(), uint16_t(feat)) != Paid.end(); }

    static void Fields(auto& self, auto&& field)
    {
        field(1, "Counts", self.Counts);
        field(2, "Paid", self.Paid);
        field(3, "LastDay", self.LastDay);
        field(4, "ChatTables", self.ChatTables);
    }
};
