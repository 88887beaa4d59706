/*
 * Finds the atlas sprite of a chair by its category and id, which together form one string key.
 */
#pragma once
#include <optional>
#include <unordered_map>

#include "data/tables/AtlasSprite.h"

namespace kuvbase {
class GameDB;
}

// The pictures of chairs, in "base/texture/game/table".
class GameChairScript {
public:
    explicit GameChairScript(kuvbase::GameDB* gameDB);

    // None for an unknown chair. A known one may still give an empty sprite, when its columns are
    // blank.
    std::optional<AtlasSprite> TryGetSpriteData(const std::string& category, const std::string& id) const;

    // "wood@3"
    static std::string MakeKey(const std::string& category, const std::string& id) { return category + "@" + id; }

private:
    std::unordered_map<std::string, AtlasSprite> _data;
};
