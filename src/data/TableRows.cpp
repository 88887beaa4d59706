/*
 * Runs one query, hands its rows to a callback and turns exceptions into a log entry and false.
 */
#include "data/TableRows.h"

#include "base/log/LogWriter.h"

bool ReadRows(kuvbase::GameDB* gameDB, std::string_view name, std::string_view statement,
    const std::function<void(const RowReader& row)>& read)
{
    if (!gameDB) {
        LogWriter::WriteErrorAll("[GameScript] _gameDB is null");
        return false;
    }
    try {
        RowReader rows = gameDB->Query(statement);
        // The callback's exceptions are caught below too, so one bad value ends the reading.
        while (rows.Read())
            read(rows);
        return true;
    } catch (const std::exception& error) {
        LogWriter::WriteErrorAll("[GameScript] error using {} Query: {}", std::string(name), error.what());
        return false;
    }
}
