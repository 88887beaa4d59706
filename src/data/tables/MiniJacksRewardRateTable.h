#pragma once
#include <string>
#include <unordered_map>

namespace kuvbase {
class GameDB;
}

// What the video poker pays for a hand, as a multiple of the bet; 0 for an unknown hand.
class MiniJacksRewardRateTable {
public:
    explicit MiniJacksRewardRateTable(kuvbase::GameDB* gameDB);

    float GetRewardRate(const std::string& handType) const;

private:
    std::unordered_map<std::string, float> _data;
};
