/*
 * Reads the item numbers into a list at construction and hands them out by place.
 */
#include "data/tables/ValentinesGiftBoxScript.h"

#include "data/TableRows.h"

ValentinesGiftBoxScript::ValentinesGiftBoxScript(kuvbase::GameDB* gameDB)
{
    ReadRows(gameDB, "ValentinesGiftBoxScript", "select item_idx from event_valentines_day_random_box",
        [this](const RowReader& row) { _dataTable.push_back(row.Get<uint32_t>(0)); });
}

uint32_t ValentinesGiftBoxScript::GetRewardInfo(int32_t place) const
{
    // With 5 items, the places 0 to 4 are looked up; -1 and 5 give 0.
    return place >= 0 && place < GetRewardItemTotCount() ? _dataTable[size_t(place)] : 0;
}
