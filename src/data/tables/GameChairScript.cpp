/*
 * Loads the chair pictures into a map whose key joins category and id. Loading and lookup both
 * build the key with MakeKey, so they can't drift apart.
 */
#include "data/tables/GameChairScript.h"

#include <stdexcept>

#include "data/TableRows.h"

GameChairScript::GameChairScript(kuvbase::GameDB* gameDB)
{
    ReadRows(gameDB, "GameChairScript", "select category, id, atlas_name, sprite_name from game_gamechair",
        [this](const RowReader& row) {
            const std::string key = MakeKey(row.Get<std::string>(0), row.Get<std::string>(1));
            // emplace keeps the entry that is there and reports false, so a second row for one
            // chair throws instead of being dropped unnoticed.
            if (!_data.emplace(key, AtlasSprite::Read(row, 2)).second)
                throw std::invalid_argument("the chair " + key + " exists already");
        });
}

std::optional<AtlasSprite> GameChairScript::TryGetSpriteData(const std::string& category, const std::string& id) const
{
    const auto sprite = _data.find(MakeKey(category, id));
    return sprite == _data.end() ? std::nullopt : std::optional(sprite->second);
}
