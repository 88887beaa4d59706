#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <unordered_map>

namespace kuvbase {
class GameDB;
}

// The items that move: their frames are the sprites of an atlas whose names begin alike.
class ItemAnimScript {
public:
    struct Data {
        std::string atlasName, spritePrefix;
        int32_t fps;
        bool snap, loop; // snap: each frame in its own size
    };

    explicit ItemAnimScript(kuvbase::GameDB* gameDB);

    bool Exists(uint32_t itemIdx) const { return _data.contains(itemIdx); }
    std::optional<Data> GetData(uint32_t itemIdx) const;

private:
    std::unordered_map<uint32_t, Data> _data;
};
