#pragma once
#include <unordered_map>

#include "data/tables/AtlasSprite.h"
#include "protocol/Money.h"

namespace kuvbase {
class GameDB;
}

// What a player can own besides chips, by the index that the server uses. An unknown item gives empty texts and zeros.
class ItemScript {
public:
    explicit ItemScript(kuvbase::GameDB* gameDB);

    bool Exists(uint32_t itemIdx) const { return _data.contains(itemIdx); }
    std::string GetGroup(uint32_t itemIdx) const { return Find(itemIdx).group; }
    std::string GetSubGroup(uint32_t itemIdx) const { return Find(itemIdx).subGroup; }
    AtlasSprite GetIcon(uint32_t itemIdx) const { return Find(itemIdx).icon; } // in "base/texture/game/item"
    Money GetResalePrice(uint32_t itemIdx) const { return Find(itemIdx).resalePrice; }
    // Numbers in ItemStringScript.
    uint32_t GetNameIdx(uint32_t itemIdx) const { return Find(itemIdx).nameIdx; }
    uint32_t GetDescIdx(uint32_t itemIdx) const { return Find(itemIdx).descIdx; }

private:
    struct Data {
        std::string group, subGroup, type;
        uint32_t nameIdx = 0, descIdx = 0;
        Money resalePrice;
        AtlasSprite icon;
    };
    const Data& Find(uint32_t itemIdx) const;

    std::unordered_map<uint32_t, Data> _data;
};
