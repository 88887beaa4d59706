/*
 * Reads the ranking for a number of opponents on first use, keeps it, and turns a hand's position
 * in it into a fraction.
 */
#include "data/tables/GamePocketRankTableScript.h"

#include "data/TableRows.h"

void GamePocketRankTableScript::Load(int opponents)
{
    if (_data.contains(opponents))
        return;
    std::vector<std::string> ranking;
    ranking.reserve(169);
    const std::string column = "opp" + std::to_string(opponents);
    const std::string statement =
        "select " + kuvbase::GameDB::Quoted(column) + " from game_pocketranktable order by rank";
    const bool isRead = ReadRows(_gameDB, "GamePocketRankTableScript", statement,
        [&](const RowReader& row) { ranking.push_back(row.Get<std::string>(0)); });
    // A failed read stores nothing, so the next call tries again.
    if (isRead)
        _data[opponents] = std::move(ranking);
}

const std::vector<std::string>* GamePocketRankTableScript::TryGetRankTable(int opponents)
{
    Load(opponents);
    const auto ranking = _data.find(opponents);
    // The pointer stays good while this object lives, as a stored ranking is neither replaced nor
    // removed.
    return ranking == _data.end() ? nullptr : &ranking->second;
}

float GamePocketRankTableScript::GetRankRatio(int opponents, const std::string& range)
{
    const std::vector<std::string>* const ranking = TryGetRankTable(opponents);
    // With one hand the division below would be by zero, and with none the size minus one would
    // wrap.
    if (!ranking || ranking->size() < 2)
        return 0;
    const auto place = std::find(ranking->begin(), ranking->end(), range);
    // With 169 hands, index 84 gives 84 / 168 = 0.5. An unknown hand gets 169 / 168, which is cut
    // to 1.
    return std::min(1.0f, float(place - ranking->begin()) / float(ranking->size() - 1));
}
