/*
 * Loads the bets of each type at construction into a map of lists, so later lookups need no
 * database.
 */
#include "data/tables/SlotMachineBetMoneyScript.h"

#include "base/log/LogWriter.h"
#include "data/TableRows.h"

SlotMachineBetMoneyScript::SlotMachineBetMoneyScript(kuvbase::GameDB* gameDB)
{
    ReadRows(gameDB, "SlotMachineBetMomeyScript", "select type, bet_money from slot_machine_bet_money_info",
        [this](const RowReader& row) {
            const int32_t betType = row.Get<int32_t>(0);
            const int32_t money = row.Get<int32_t>(1);
            // The map doesn't keep the order of the rows, so a key is noted when its first row
            // comes: rows of type 1, 1, 2 give the keys 1, 2.
            if (!_dataTable.contains(betType))
                _minBetKeyList.push_back(betType);
            _dataTable[betType].push_back(money);
        });
}

const std::vector<int32_t>* SlotMachineBetMoneyScript::GetMinBetList(int32_t betType) const
{
    const auto bets = _dataTable.find(betType);
    if (bets != _dataTable.end())
        return &bets->second;
    LogWriter::WriteErrorAll("[GameScript] invalid BetType: {}", betType);
    return nullptr;
}
