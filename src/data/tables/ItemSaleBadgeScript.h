#pragma once
#include <unordered_map>

#include "data/tables/AtlasSprite.h"

namespace kuvbase {
class GameDB;
}

// The badges on the shop's products: "Bonus", "Off"…
class ItemSaleBadgeScript {
public:
    explicit ItemSaleBadgeScript(kuvbase::GameDB* gameDB);

    // The badge's name, empty for an unknown index.
    std::string GetIdxToString(int32_t badgeIdx) const;
    AtlasSprite GetIcon(const std::string& badge) const;

private:
    std::unordered_map<std::string, AtlasSprite> _data;
    std::unordered_map<int32_t, std::string> _idxStrTable;
};
