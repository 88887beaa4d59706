#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <vector>

// What the game's content says of buy-ins, of the players' levels and of what they may own.
struct GameLevels {
    struct Ring {
        int16_t Index = 0;
        uint64_t SmallBlind = 0, LeastBuyin = 0, MostBuyin = 0;
    };
    struct Tournament {
        int16_t Index = 0;
        uint64_t Buyin = 0;
        uint64_t TaxRate = 0; // percent
    };

    struct Achievement {
        uint16_t Index = 0;
        uint64_t Goal = 0;
        uint64_t Chips = 0; // the reward
        uint32_t Item = 0; // or this one; 0 for none
    };

    std::vector<Ring> Rings; // the cheapest first, as the next
    std::vector<Tournament> Tournaments;
    std::vector<uint64_t> Experience; // what it takes to leave each level, from level 1 on
    std::vector<Achievement> Achievements;
    std::map<uint32_t, uint64_t> ResalePrices; // by item
    int InventorySize = 50;

    // Without a folder of content there are no levels.
    static GameLevels Read(const std::string& content);
};
