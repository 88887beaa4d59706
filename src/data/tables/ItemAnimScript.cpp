/*
 * Loads the animation settings into a map by item index and hands them out as copies.
 */
#include "data/tables/ItemAnimScript.h"

#include <stdexcept>

#include "data/TableRows.h"
#include "data/tables/AtlasSprite.h"

ItemAnimScript::ItemAnimScript(kuvbase::GameDB* gameDB)
{
    ReadRows(gameDB, "ItemAnimScript",
        "select item_idx, atlas_name, sprite_prefix, fps, snap, loop from holdem_item_anim",
        [this](const RowReader& row) {
            const uint32_t itemIdx = row.Get<uint32_t>(0);
            // Takes columns 1 and 2, so the numbers go on at 3. The second text is the start of
            // the sprites' names, not a whole name.
            const auto [atlas, prefix] = AtlasSprite::Read(row, 1);
            const Data data { atlas, prefix, row.Get<int32_t>(3), row.Get<int32_t>(4) != 0, row.Get<int32_t>(5) != 0 };
            // A repeated item throws, and the first entry stays.
            if (!_data.emplace(itemIdx, data).second)
                throw std::invalid_argument("the item " + std::to_string(itemIdx) + " exists already");
        });
}

std::optional<ItemAnimScript::Data> ItemAnimScript::GetData(uint32_t itemIdx) const
{
    const auto data = _data.find(itemIdx);
    return data == _data.end() ? std::nullopt : std::optional(data->second);
}
