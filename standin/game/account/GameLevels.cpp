/*
 * Loads buy-ins, levels, achievements, resale prices and the inventory size from the CSV tables of
 * a content folder into one GameLevels. Tables of numbers go through ReadNumbers, whose rows hold
 * the columns in the order in which they are asked for; the settings are keyed by text and go
 * through ReadTable. Once all is read, the buy-ins are sorted and the experience table is shifted
 * to start at level 1.
 */
#include "standin/game/account/GameLevels.h"

#include <algorithm>

#include "base/text/CsvReader.h"
#include "engine/basics/Numbers.h"
#include "standin/game/NumberTable.h"

namespace {
using Row = std::vector<uint64_t>;

CsvGrid ReadTable(const std::string& file)
{
    CsvGrid grid;
    CsvReader(file, EmptyLineBehavior::Ignore).ReadAll(grid);
    return grid;
}
} // namespace

GameLevels GameLevels::Read(const std::string& content)
{
    GameLevels levels;
    if (content.empty())
        return levels;
    const std::string tables = content + "/tables/";
    for (const Row& row :
        ReadNumbers(tables + "holdem_ring_buyin.csv", { "idx", "sblind_money", "min_buyin_money", "max_buyin_money" }))
        levels.Rings.push_back({ int16_t(row[0]), row[1], row[2], row[3] });
    for (const Row& row : ReadNumbers(tables + "holdem_tournament_buyin.csv", { "idx", "buyin_money", "tax_rate" }))
        levels.Tournaments.push_back({ int16_t(row[0]), row[1], row[2] });
    for (const Row& row : ReadNumbers(tables + "holdem_exp_table.csv", { "require_exp" }))
        levels.Experience.push_back(row[0]);
    for (const Row& row : ReadNumbers(tables + "holdem_achievement_list.csv",
             { "idx", "parent_idx", "max_value", "reward_chips", "reward_item" })) {
        if (row[1] != 0) // the others are headings
            levels.Achievements.push_back({ uint16_t(row[0]), row[2], row[3], uint32_t(row[4]) });
    }
    for (const Row& row : ReadNumbers(tables + "holdem_item_list.csv", { "idx", "resale_price" }))
        levels.ResalePrices[uint32_t(row[0])] = row[1];
    for (const CsvRow& setting : ReadTable(tables + "game_globaldatatable.csv")) {
        // Without this row the default of 50 stays, while a value that isn't a number gives 0
        // slots.
        if (setting.at(0) == "MAX_INVEN_SIZE")
            levels.InventorySize = ParseNumber<int>(setting.at(1)).value_or(0);
    }
    // The order in the file doesn't matter. After sorting, a place in the list says nothing about
    // the row's own idx, which stays in Index.
    std::sort(levels.Rings.begin(), levels.Rings.end(), [](auto& a, auto& b) { return a.LeastBuyin < b.LeastBuyin; });
    std::sort(levels.Tournaments.begin(), levels.Tournaments.end(), [](auto& a, auto& b) { return a.Buyin < b.Buyin; });
    // Rows of 0, 100 and 250 become 100 and 250, so that Experience[Level - 1] is what the current
    // level needs, as Learn looks it up.
    if (!levels.Experience.empty())
        levels.Experience.erase(levels.Experience.begin()); // the first level needs none
    return levels;
}
