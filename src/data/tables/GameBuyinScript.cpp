/*
 * Loads the ring and tournament stakes from two tables into two maps keyed by index. The getters
 * look up a level in the map of their kind and return one field of it, or zero when the index
 * isn't there. The index lists show which levels exist, and so tell a missing level from one whose
 * value is zero.
 */
#include "data/tables/GameBuyinScript.h"

#include "data/TableRows.h"

GameBuyinScript::GameBuyinScript(kuvbase::GameDB* gameDB)
{
    const bool isRead = ReadRows(gameDB, "GameBuyinScript",
        "select idx, sblind_money, min_buyin_money, max_buyin_money from holdem_ring_buyin",
        [this](const RowReader& row) {
            // The braces fill RingData in the order of its fields, so the query's columns, the
            // numbers here and the struct have to change together.
            _ringData.Add(row.Get<int32_t>(0), { row.Get<uint64_t>(1), row.Get<uint64_t>(2), row.Get<uint64_t>(3) });
        });
    // After a failed ring read the tournament table isn't tried, so its index list stays empty and
    // its getters give zeros.
    if (!isRead)
        return;
    ReadRows(gameDB, "GameBuyinScript", "select idx, buyin_money, tax_rate from holdem_tournament_buyin",
        [this](const RowReader& row) {
            _tournamentData.Add(row.Get<int32_t>(0), { row.Get<uint64_t>(1), row.Get<int32_t>(2) });
        });
}

// Serves both maps, whatever their level type. The indexes come in the order in which the map is
// walked, without sorting here.
template <class T> static std::vector<int32_t> Indexes(const OrderedMap<int32_t, T>& levels)
{
    std::vector<int32_t> indexes;
    for (const auto& [index, _] : levels)
        indexes.push_back(index);
    return indexes;
}
std::vector<int32_t> GameBuyinScript::GetRingBuyinIndexes() const { return Indexes(_ringData); }
std::vector<int32_t> GameBuyinScript::GetTournamentBuyinIndexes() const { return Indexes(_tournamentData); }

Money GameBuyinScript::GetRingSmallBlind(int32_t buyinIdx) const
{
    const RingData* const data = _ringData.Find(buyinIdx);
    return data ? data->sbilndMoney : Money::Zero;
}
Money GameBuyinScript::GetRingMinBuyin(int32_t buyinIdx) const
{
    const RingData* const data = _ringData.Find(buyinIdx);
    return data ? data->minBuyinMoney : Money::Zero;
}
Money GameBuyinScript::GetRingMaxBuyin(int32_t buyinIdx) const
{
    const RingData* const data = _ringData.Find(buyinIdx);
    return data ? data->maxBuyinMoney : Money::Zero;
}

Money GameBuyinScript::GetTournamentBuyinMoney(int32_t buyinIdx) const
{
    const TournamentData* const data = _tournamentData.Find(buyinIdx);
    return data ? data->buyinMoney : Money::Zero;
}
// Zero can mean a level without tax as well as an unknown index.
int32_t GameBuyinScript::GetTournamentBuyinTaxPercent(int32_t buyinIdx) const
{
    const TournamentData* const data = _tournamentData.Find(buyinIdx);
    return data ? data->taxPercent : 0;
}
