#pragma once
#include <optional>

#include "data/tables/AtlasSprite.h"
#include "engine/basics/OrderedMap.h"

namespace kuvbase {
class GameDB;
}

// The groups of items (chips, table items, property) and their sub-groups, which are the shop's menus.
class ItemGroupScript {
public:
    explicit ItemGroupScript(kuvbase::GameDB* gameDB);

    // Whether the sub-group is one of this group's.
    bool Exists(int32_t groupIdx, int32_t subGroupIdx) const;
    // The place of the sub-group's button; -32768 when it isn't one of this group's.
    int16_t GetViewOrder(int32_t groupIdx, int32_t subGroupIdx) const;

    // Names as items give them; empty for an unknown index, -1 for an unknown name.
    std::string ToGroup(int32_t groupIdx) const;
    std::string ToSubGroup(int32_t subGroupIdx) const;
    int32_t ToGroupIdx(const std::string& group) const;
    int32_t ToSubGroupIdx(const std::string& subGroup) const;

    // The number of the client string with the sub-group's name, or -1.
    int32_t GetSubGroupNameIdx(int32_t subGroupIdx) const;
    int32_t GetSubGroupNameIdx(const std::string& subGroup) const
    {
        return GetSubGroupNameIdx(ToSubGroupIdx(subGroup));
    }
    std::optional<AtlasSprite> TryGetSubGroupIcon(int32_t subGroupIdx) const;
    std::optional<AtlasSprite> TryGetSubGroupIcon(const std::string& subGroup) const
    {
        return TryGetSubGroupIcon(ToSubGroupIdx(subGroup));
    }
    // What is drawn behind an icon of the sub-group.
    std::optional<AtlasSprite> TryGetSubGroupIconBack(int32_t subGroupIdx) const;
    std::optional<AtlasSprite> TryGetSubGroupIconBack(const std::string& subGroup) const
    {
        return TryGetSubGroupIconBack(ToSubGroupIdx(subGroup));
    }

private:
    struct GroupData {
        std::string group;
        int32_t groupNameStringIdx;
    };
    struct SubGroupData {
        std::string subGroup;
        int32_t groupNameStringIdx, parentGroupIdx;
        AtlasSprite icon, back;
        int16_t viewOrder;
    };

    OrderedMap<int32_t, GroupData> _group;
    OrderedMap<int32_t, SubGroupData> _subGroup;
};
