/*
 * Loads a title and a required experience for each level, keyed by level. The title is looked up
 * under the level itself, the requirement under the one above it. A level that appears twice
 * throws.
 */
#include "data/tables/GameExpScript.h"

#include <stdexcept>

#include "data/TableRows.h"

GameExpScript::GameExpScript(kuvbase::GameDB* gameDB)
{
    ReadRows(gameDB, "GameExpScript", "select level, string_idx, require_exp from holdem_exp_table",
        [this](const RowReader& row) {
            const int32_t level = row.Get<int32_t>(0);
            if (!_data.emplace(level, Data { row.Get<int32_t>(1), row.Get<uint32_t>(2) }).second)
                throw std::invalid_argument("the level " + std::to_string(level) + " exists already");
        });
}

int32_t GameExpScript::GetTitleStringIdx(int32_t level) const
{
    const auto data = _data.find(level);
    return data == _data.end() ? -1 : data->second.titleStringIdx;
}

std::optional<uint32_t> GameExpScript::TryGetRequireExpNextLevel(int32_t level) const
{
    // For level 3 this is require_exp from the row of level 4. There is none at the highest level
    // or before a gap, and the given level itself needn't exist.
    const auto next = _data.find(level + 1);
    return next == _data.end() ? std::nullopt : std::optional(next->second.requireExp);
}
