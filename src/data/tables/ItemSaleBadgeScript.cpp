/*
 * Loads the badges into two maps, one from name to icon and one from index to name, so an icon is
 * found from an index in two steps: GetIdxToString, then GetIcon.
 */
#include "data/tables/ItemSaleBadgeScript.h"

#include <stdexcept>

#include "data/TableRows.h"

ItemSaleBadgeScript::ItemSaleBadgeScript(kuvbase::GameDB* gameDB)
{
    ReadRows(gameDB, "ItemSaleBadgeScript", "select idx, badge, atlas_name, sprite_name from holdem_item_sale_badge",
        [this](const RowReader& row) {
            const std::string badge = row.Get<std::string>(1);
            // Both the name and the index must be new. The index is entered only if the name was,
            // and either repeat throws with the same message.
            if (!_data.emplace(badge, AtlasSprite::Read(row, 2)).second
                || !_idxStrTable.emplace(row.Get<int32_t>(0), badge).second)
                throw std::invalid_argument("the badge " + badge + " exists already");
        });
}

std::string ItemSaleBadgeScript::GetIdxToString(int32_t badgeIdx) const
{
    const auto badge = _idxStrTable.find(badgeIdx);
    return badge == _idxStrTable.end() ? "" : badge->second;
}

AtlasSprite ItemSaleBadgeScript::GetIcon(const std::string& badge) const
{
    const auto icon = _data.find(badge);
    // An unknown badge gives a default AtlasSprite, without a log entry.
    return icon == _data.end() ? AtlasSprite() : icon->second;
}
