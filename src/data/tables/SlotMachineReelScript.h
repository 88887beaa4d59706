#pragma once
#include <cstdint>
#include <unordered_map>

namespace kuvbase {
class GameDB;
}

// The slot machine's reel: the symbol at each stop, counted from 1.
class SlotMachineReelScript {
public:
    explicit SlotMachineReelScript(kuvbase::GameDB* gameDB);

    // A stop that doesn't exist is logged and gives 0.
    int32_t GetSymbol(int32_t reelno) const;
    int32_t GetSymbolCount() const { return int32_t(_dataTable.size()); }

private:
    std::unordered_map<int32_t, int32_t> _dataTable; // symbols by stop
};
