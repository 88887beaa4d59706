#pragma once
#include "protocol/Message.h"

// What a player got, and may still get, from events.
struct EventsAccount {
    Struct::Text BonusDate; // when he took the bonus for coming back last
    int32_t BonusDay = 0; // and which day of it that was
    uint64_t PlayBonus = 0; // collected since he claimed it last

    static void Fields(auto& self, auto&& field)
    {
        field(1, "BonusDate", self.BonusDate);
        field(2, "BonusDay", self.BonusDay);
        field(3, "PlayBonus", self.PlayBonus);
    }
};
