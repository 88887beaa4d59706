#pragma once
#include <cstdint>
#include <unordered_map>
#include <vector>

namespace kuvbase {
class GameDB;
}

// The slot machine's bets, in tiers.
class SlotMachineBetMoneyScript {
public:
    explicit SlotMachineBetMoneyScript(kuvbase::GameDB* gameDB);

    // In the order of the table. A tier that doesn't exist is logged and gives none.
    const std::vector<int32_t>* GetMinBetList(int32_t betType) const;
    const std::vector<int32_t>& GetMinBetKeyList() const { return _minBetKeyList; }
    bool HasAllTiers() const { return _minBetKeyList.size() >= 3; } // the machine has a button for each

private:
    std::vector<int32_t> _minBetKeyList;
    std::unordered_map<int32_t, std::vector<int32_t>> _dataTable;
};
