#pragma once
#include <string>
#include <unordered_map>
#include <vector>

namespace kuvbase {
class GameDB;
}

// The 169 kinds of starting hands ("AA", "AKs", "72o"), strongest first, against 1, 4 or 8 opponents. Each ranking is
// read when it is first asked for.
class GamePocketRankTableScript {
public:
    explicit GamePocketRankTableScript(kuvbase::GameDB* gameDB)
        : _gameDB(gameDB)
    {
    }

    void Load(int opponents);
    // None when it can't be read.
    const std::vector<std::string>* TryGetRankTable(int opponents);
    // From 0 for the strongest hand to 1 for the weakest, and for an unknown one.
    float GetRankRatio(int opponents, const std::string& range);

private:
    kuvbase::GameDB* const _gameDB;
    std::unordered_map<int, std::vector<std::string>> _data;
};
