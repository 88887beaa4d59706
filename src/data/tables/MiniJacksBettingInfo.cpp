/*
 * Collects the bets that are marked for use and sorts them once, at loading.
 */
#include "data/tables/MiniJacksBettingInfo.h"

#include "data/TableRows.h"

MiniJacksBettingInfo::MiniJacksBettingInfo(kuvbase::GameDB* gameDB)
{
    ReadRows(gameDB, "MiniJacksBettingInfo", "select bet_money, for_use from mini_jacks_betting_info",
        [this](const RowReader& row) {
            if (row.Get<int16_t>(1) != 0)
                _data.push_back(row.Get<uint64_t>(0));
        });
    // The select sets no order, so the rising order of GetBettingList comes from here.
    std::sort(_data.begin(), _data.end());
}
