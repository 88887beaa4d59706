/*
 * Loads the reward for each login day and notes the lowest and highest day on the way. GetReward
 * goes through the rows in order, so the first of two rows for one day counts.
 */
#include "data/tables/DailyBonusScript.h"

#include "data/TableRows.h"

DailyBonusScript::DailyBonusScript(kuvbase::GameDB* gameDB)
{
    ReadRows(
        gameDB, "DailyBonusScript", "select day_idx, reward_chip from event_daily_login", [this](const RowReader& row) {
            const int32_t dayIdx = row.Get<int32_t>(0);
            _dataTable.emplace_back(dayIdx, uint32_t(row.Get<uint64_t>(1)));
            // Without rows the start stays above the end, so a loop from one to the other does
            // nothing.
            _startDayIdx = std::min(_startDayIdx, dayIdx);
            _endDayIdx = std::max(_endDayIdx, dayIdx);
        });
}

Money DailyBonusScript::GetReward(int32_t dayIdx) const
{
    for (const auto& [day, reward] : _dataTable) {
        if (day == dayIdx)
            return reward;
    }
    return Money::Zero;
}
