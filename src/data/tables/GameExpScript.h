#pragma once
#include <cstdint>
#include <optional>
#include <unordered_map>

namespace kuvbase {
class GameDB;
}

// The players' levels.
class GameExpScript {
public:
    explicit GameExpScript(kuvbase::GameDB* gameDB);

    // The number of the client string that names the level; -1 for an unknown level.
    int32_t GetTitleStringIdx(int32_t level) const;
    // What it takes from this level to the next. The highest has none.
    std::optional<uint32_t> TryGetRequireExpNextLevel(int32_t level) const;

private:
    struct Data {
        int32_t titleStringIdx;
        uint32_t requireExp;
    };
    std::unordered_map<int32_t, Data> _data;
};
