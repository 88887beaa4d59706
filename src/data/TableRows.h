#pragma once
#include <functional>
#include <string_view>

#include "data/GameDB.h"

// Gives the rows of a game-data query to the reader, in their order. The first error ends the reading and is logged
// under this name; the rows before it stay read. False after an error.
bool ReadRows(kuvbase::GameDB* gameDB, std::string_view name, std::string_view statement,
    const std::function<void(const RowReader& row)>& read);
