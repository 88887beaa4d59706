/*
 * Puts an item into the lowest free slot, and takes one out when both slot and item match.
 */
#include "standin/game/account/Inventory.h"

#include <algorithm>

std::optional<uint16_t> Inventory::Add(uint32_t item, int slots)
{
    // Relies on Items being sorted by slot: with 1, 2 and 4 taken it counts up to 3 and stays
    // there.
    uint16_t slot = 1;
    for (const Struct::ItemInfo& taken : Items)
        slot += taken.SlotNo == slot;
    if (slot > slots)
        return std::nullopt;
    Items.Add({ slot, item });
    std::sort(Items->begin(), Items->end(), [](auto& a, auto& b) { return a.SlotNo < b.SlotNo; });
    return slot;
}

bool Inventory::Remove(uint16_t slot, uint32_t item)
{
    return Items
        && std::erase_if(*Items, [&](const auto& held) { return held.SlotNo == slot && held.ItemIndex == item; }) > 0;
}
