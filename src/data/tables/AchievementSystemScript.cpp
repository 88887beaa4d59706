/*
 * Reads the achievements and arranges them in two levels. Add files each row by its index and, if
 * it names a parent, puts a copy into that parent's list. Sort runs once after all rows, orders
 * the lists by viewOrder and derives the root nodes from their keys.
 */
#include "data/tables/AchievementSystemScript.h"

#include "base/log/LogWriter.h"
#include "data/TableRows.h"

AchievementSystemScript::AchievementSystemScript(kuvbase::GameDB* gameDB)
{
    ReadRows(gameDB, "AchievementSystemScript",
        "select idx, parent_idx, title_idx, desc_idx, reward_chips, reward_item, view_order, atlas_name, sprite_name,"
        " max_value, max_value_view from holdem_achievement_list",
        [this](const RowReader& row) {
            Add({ row.Get<uint16_t>(0), row.Get<uint16_t>(1), row.Get<uint32_t>(2), row.Get<uint32_t>(3),
                row.Get<uint64_t>(4), row.Get<uint32_t>(5), row.Get<int16_t>(6), AtlasSprite::Read(row, 7),
                row.Get<uint64_t>(9), row.Get<int16_t>(10) != 0 });
        });
    Sort();
}

void AchievementSystemScript::Add(const Data& data)
{
    _allDatas.Set(data.idx, data);
    // An achievement at the top opens a list under its own index even if nothing follows, since
    // Sort finds the roots by these lists. Index 5 with parent 0 opens list 5; index 6 with parent
    // 5 goes into it.
    const uint16_t parentIdx = data.parentIdx == 0 ? data.idx : data.parentIdx;
    if (!_childDatas.Find(parentIdx))
        _childDatas.Add(parentIdx, {});
    if (data.parentIdx != 0)
        _childDatas.Find(parentIdx)->push_back(data);
}

void AchievementSystemScript::Sort()
{
    for (auto& [parentIdx, children] : _childDatas) {
        std::stable_sort(
            children.begin(), children.end(), [](const Data& a, const Data& b) { return a.viewOrder < b.viewOrder; });
        // Checked only now because a step may be read before its parent. It also keeps unknown
        // indexes out of _rootNodes, where the comparison below uses GetData without a null check.
        if (GetData(parentIdx))
            _rootNodes.push_back(parentIdx);
        else
            LogWriter::WriteErrorAll(
                "[GameScript] error using AchievementSystemScript Query: no achievement {}, which is named as a parent",
                parentIdx);
    }
    std::stable_sort(_rootNodes.begin(), _rootNodes.end(),
        [this](uint16_t a, uint16_t b) { return GetData(a)->viewOrder < GetData(b)->viewOrder; });
}
