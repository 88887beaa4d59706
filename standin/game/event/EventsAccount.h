#pragma once
#include "protocol/Message.h"

// What a player got, and may still get, from events.
struct EventsAccount {
    Struct::Text BonusDate; // when he took the bonus for coming back last
    int32_t BonusDay = 0; // and which day of it that was
    uint64_t PlayBonus = 0; // collected since he claimed it last
    int32_t AgainType = 0; // how long he stays away: a DoOverAgainSetType::Types
    uint64_t AgainDue = 0; // when he is back, in seconds since 1970
    Struct::Text AgainDate; // the day of his last reward for that, UTC
    uint64_t Chocolates = 0;
    uint64_t PlayBonusDue = 0; // when he may claim it, in seconds since 1970

    static void Fields(auto& self, auto&& field)
    {
        field(1, "BonusDate", self.BonusDate);
        field(2, "BonusDay", self.BonusDay);
        field(3, "PlayBonus", self.PlayBonus);
        field(4, "AgainType", self.AgainType);
        field(5, "AgainDue", self.AgainDue);
        field(6, "AgainDate", self.AgainDate);
        field(7, "Chocolates", self.Chocolates);
        field(8, "PlayBonusDue", self.PlayBonusDue);
    }
};
