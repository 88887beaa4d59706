#pragma once
#include "protocol/ShopMessages.h"

// The property items that a player owns, in slots that are numbered from 1 on.
struct Inventory {
    Struct::List<Struct::ItemInfo> Items; // by their slots

    // Into the first free slot of so many; none when all are taken.
    std::optional<uint16_t> Add(uint32_t item, int slots);
    // False when this slot doesn't hold it.
    bool Remove(uint16_t slot, uint32_t item);

    static void Fields(auto& self, auto&& field) { field(1, "Items", self.Items); }
};
