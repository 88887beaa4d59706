#pragma once
#include <cstdint>
#include <vector>

namespace kuvbase {
class GameDB;
}

// The items that may lie in the gift box of Valentine's Day.
class ValentinesGiftBoxScript {
public:
    explicit ValentinesGiftBoxScript(kuvbase::GameDB* gameDB);

    int32_t GetRewardItemTotCount() const { return int32_t(_dataTable.size()); }
    // The item at this place of the list, from 0; 0 beyond its ends.
    uint32_t GetRewardInfo(int32_t place) const;

private:
    std::vector<uint32_t> _dataTable;
};
