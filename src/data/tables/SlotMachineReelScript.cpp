/*
 * Loads the symbol of each stop at construction and looks it up by number from memory.
 */
#include "data/tables/SlotMachineReelScript.h"

#include <stdexcept>

#include "base/log/LogWriter.h"
#include "data/TableRows.h"

SlotMachineReelScript::SlotMachineReelScript(kuvbase::GameDB* gameDB)
{
    ReadRows(gameDB, "SlotMachineReelScript", "select real_no, symbol from slot_machine_reel_info",
        [this](const RowReader& row) {
            const int32_t stop = row.Get<int32_t>(0);
            // emplace leaves an existing entry alone and reports false, so a stop listed twice
            // becomes an error instead of silently keeping one of two symbols.
            if (!_dataTable.emplace(stop, row.Get<int32_t>(1)).second)
                throw std::invalid_argument("the stop " + std::to_string(stop) + " exists already");
        });
}

int32_t SlotMachineReelScript::GetSymbol(int32_t reelno) const
{
    const auto symbol = _dataTable.find(reelno);
    if (symbol != _dataTable.end())
        return symbol->second;
    LogWriter::WriteErrorAll("[GameScript] invalid reelNo: {}", reelno);
    return 0;
}
