/*
 * Loads the items into a map by index; the getters all read through Find, which has a stand-by
 * entry for unknown items.
 */
#include "data/tables/ItemScript.h"

#include <stdexcept>

#include "data/TableRows.h"

ItemScript::ItemScript(kuvbase::GameDB* gameDB)
{
    ReadRows(gameDB, "ItemScript",
        "select idx, [group], sub_group, name_idx, desc_idx, type, resale_price, atlas_name, sprite_name"
        " from holdem_item_list",
        [this](const RowReader& row) {
            const uint32_t itemIdx = row.Get<uint32_t>(0);
            // The values follow the order of Data's members, not of the select, which is why
            // column 5, the type, comes before 3 and 4.
            const Data data { row.Get<std::string>(1), row.Get<std::string>(2), row.Get<std::string>(5),
                row.Get<uint32_t>(3), row.Get<uint32_t>(4), row.Get<uint64_t>(6), AtlasSprite::Read(row, 7) };
            if (!_data.emplace(itemIdx, data).second)
                throw std::invalid_argument("the item " + std::to_string(itemIdx) + " exists already");
        });
}

const ItemScript::Data& ItemScript::Find(uint32_t itemIdx) const
{
    // Static, so the reference returned for an unknown item stays valid after the call.
    static const Data kNone;
    const auto data = _data.find(itemIdx);
    return data == _data.end() ? kNone : data->second;
}
