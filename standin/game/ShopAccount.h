#pragma once
#include "protocol/Message.h"

// What the shop keeps of a player.
struct ShopAccount {
    Struct::Text FreeChipsDate; // when he took the daily ones last

    static void Fields(auto& self, auto&& field) { field(1, "FreeChipsDate", self.FreeChipsDate); }
};
