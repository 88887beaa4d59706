/*
 * Loads groups and sub-groups into two maps by index, and translates between indexes, names and
 * icons. A sub-group refers to its group by parentGroupIdx, which Exists compares with the group
 * asked for. Searches by name walk a map, while those by index use Find.
 */
#include "data/tables/ItemGroupScript.h"

#include <limits>

#include "data/TableRows.h"

ItemGroupScript::ItemGroupScript(kuvbase::GameDB* gameDB)
{
    const bool isRead = ReadRows(gameDB, "ItemGroupScript",
        "select idx, [group], group_name_string_idx from holdem_item_group_list", [this](const RowReader& row) {
            _group.Add(row.Get<int32_t>(0), { row.Get<std::string>(1), row.Get<int32_t>(2) });
        });
    // Without the groups the sub-groups aren't read either, so Exists is false for any pair.
    if (!isRead)
        return;
    ReadRows(gameDB, "ItemGroupScript",
        "select idx, [group], group_name_string_idx, parent_group_idx, atlas_name, sprite_name, back_atlas_name,"
        " back_sprite_name, view_order from holdem_item_sub_group_list",
        [this](const RowReader& row) {
            // Each sprite takes two columns: the icon 4 and 5, the one behind it 6 and 7. That
            // puts the view order at 8.
            _subGroup.Add(row.Get<int32_t>(0),
                { row.Get<std::string>(1), row.Get<int32_t>(2), row.Get<int32_t>(3), AtlasSprite::Read(row, 4),
                    AtlasSprite::Read(row, 6), row.Get<int16_t>(8) });
        });
}

bool ItemGroupScript::Exists(int32_t groupIdx, int32_t subGroupIdx) const
{
    const SubGroupData* const subGroup = _subGroup.Find(subGroupIdx);
    // Both must be known and belong together: a known sub-group under another known group gives
    // false.
    return _group.Find(groupIdx) && subGroup && subGroup->parentGroupIdx == groupIdx;
}

int16_t ItemGroupScript::GetViewOrder(int32_t groupIdx, int32_t subGroupIdx) const
{
    // Exists has already found the sub-group, so the second Find can't give null here. The lowest
    // int16_t sorts before any other order.
    return Exists(groupIdx, subGroupIdx) ? _subGroup.Find(subGroupIdx)->viewOrder : std::numeric_limits<int16_t>::min();
}

std::string ItemGroupScript::ToGroup(int32_t groupIdx) const
{
    const GroupData* const data = _group.Find(groupIdx);
    return data ? data->group : "";
}

std::string ItemGroupScript::ToSubGroup(int32_t subGroupIdx) const
{
    const SubGroupData* const data = _subGroup.Find(subGroupIdx);
    return data ? data->subGroup : "";
}

// Gives the first match in the map's order; nothing here checks that names are unique.
int32_t ItemGroupScript::ToGroupIdx(const std::string& group) const
{
    for (const auto& [index, data] : _group) {
        if (data.group == group)
            return index;
    }
    return -1;
}

// The overloads that take a name pass this result on as an index, so -1 must stay free of real
// sub-groups for unknown names to be recognised.
int32_t ItemGroupScript::ToSubGroupIdx(const std::string& subGroup) const
{
    for (const auto& [index, data] : _subGroup) {
        if (data.subGroup == subGroup)
            return index;
    }
    return -1;
}

int32_t ItemGroupScript::GetSubGroupNameIdx(int32_t subGroupIdx) const
{
    const SubGroupData* const data = _subGroup.Find(subGroupIdx);
    return data ? data->groupNameStringIdx : -1;
}

std::optional<AtlasSprite> ItemGroupScript::TryGetSubGroupIcon(int32_t subGroupIdx) const
{
    const SubGroupData* const data = _subGroup.Find(subGroupIdx);
    // Empty only for an unknown index; whether the sprite itself has names isn't checked.
    return data ? std::optional(data->icon) : std::nullopt;
}

std::optional<AtlasSprite> ItemGroupScript::TryGetSubGroupIconBack(int32_t subGroupIdx) const
{
    const SubGroupData* const data = _subGroup.Find(subGroupIdx);
    return data ? std::optional(data->back) : std::nullopt;
}
