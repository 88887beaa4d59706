/*
 * Reads the named columns of a CSV file into rows of numbers, in the order in which the caller
 * names them.
 */
#include "standin/game/NumberTable.h"

#include <algorithm>
#include <stdexcept>

#include "base/text/CsvReader.h"
#include "engine/basics/Numbers.h"

std::vector<std::vector<uint64_t>> ReadNumbers(const std::string& file, const std::vector<std::string>& columns)
{
    CsvGrid grid;
    CsvReader(file, EmptyLineBehavior::Ignore).ReadAll(grid);
    std::vector<std::vector<uint64_t>> rows;
    for (size_t i = 1; i < grid.size(); ++i) {
        auto& row = rows.emplace_back();
        for (const std::string& column : columns) {
            // The colon ends the name, so that "Price" doesn't find "PriceOld:int".
            const auto found = std::find_if(grid[0].begin(), grid[0].end(),
                [&](const std::string& head) { return head.starts_with(column + ":"); }); // its type follows
            if (found == grid[0].end())
                throw std::runtime_error(file + " has no column " + column);
            // What isn't a number, such as an empty cell, counts as 0; a row too short for the
            // column throws.
            row.push_back(ParseNumber<uint64_t>(grid[i].at(size_t(found - grid[0].begin()))).value_or(0));
        }
    }
    return rows;
}
