/*
 * Keeps the open tables in a map by number and opens another when none suits a player. The
 * constructor fills it with ring tables, while tournaments are opened only through FindSeat, which
 * also drops those without guests. Both go through Open, which looks up the level, gives out the
 * next number and stores the table.
 */
#include "standin/game/table/CardRoom.h"

#include "standin/game/StandIn.h"
#include "standin/game/table/RingTable.h"
#include "standin/game/table/Tournament.h"

namespace {
TableCondition::Compare ConditionOf(const PlayTable& table)
{
    const Struct::TableConditionData& data = table.Condition();
    return { Poker(data.Game), GameRule(data.Rule), GameSpeed(data.Speed), GamePlayers(data.Players), data.BuyinIdx };
}

// The result points into the vector, so it holds only as long as the levels stay unchanged.
template <class Level> const Level* FindLevel(const std::vector<Level>& levels, int index)
{
    const auto found = std::find_if(levels.begin(), levels.end(), [&](auto& level) { return level.Index == index; });
    return found == levels.end() ? nullptr : &*found;
}
} // namespace

// Of each kind one table is full, one has a free seat and one is half empty.
CardRoom::CardRoom(StandIn& servers)
    : _servers(servers)
{
    for (const GameLevels::Ring& level : servers.Levels().Rings) {
        for (const GameSpeed speed : { GameSpeed::Normal, GameSpeed::Fast }) {
            for (const GamePlayers players : { GamePlayers::Five, GamePlayers::Nine }) {
                // The value of players serves as the number of seats. With two speeds, two sizes
                // and three fillings each level starts with 12 tables.
                for (const int bots : { int(players), int(players) - 1, int(players) / 2 })
                    Open({ Poker::Holdem, GameRule::RingGame, speed, players, level.Index }, bots);
            }
        }
    }
}

std::shared_ptr<PlayTable> CardRoom::Open(const TableCondition::Compare& condition, int bots)
{
    const Struct::TableConditionData data { int16_t(condition.Game), int16_t(condition.Rule), int16_t(condition.Speed),
        int16_t(condition.Players), int16_t(condition.BuyinIdx) };
    std::shared_ptr<PlayTable> table;
    // The rule decides which list of levels BuyinIdx refers to. For an unknown level the table
    // stays null, uses up no number and isn't stored. The bots matter to ring tables alone.
    if (condition.Rule == GameRule::Tournament) {
        if (const auto* const level = FindLevel(_servers.Levels().Tournaments, condition.BuyinIdx))
            table = std::make_shared<Tournament>(_servers, ++_lastNumber, data, *level);
    } else if (const auto* const level = FindLevel(_servers.Levels().Rings, condition.BuyinIdx)) {
        table = std::make_shared<RingTable>(_servers, ++_lastNumber, data, *level, bots);
    }
    if (table)
        _tables[table->Number()] = table;
    return table;
}

std::shared_ptr<PlayTable> CardRoom::Find(uint32_t number) const
{
    const auto found = _tables.find(number);
    return found == _tables.end() ? nullptr : found->second;
}

std::vector<std::shared_ptr<PlayTable>> CardRoom::Of(uint64_t uid) const
{
    std::vector<std::shared_ptr<PlayTable>> tables;
    for (const auto& [number, table] : _tables) {
        if (table->Has(uid))
            tables.push_back(table);
    }
    return tables;
}

std::vector<std::shared_ptr<PlayTable>> CardRoom::List(const TableCondition::Compare& wanted) const
{
    std::vector<std::shared_ptr<PlayTable>> tables;
    for (const auto& [number, table] : _tables) {
        if (ConditionOf(*table).Equals(wanted))
            tables.push_back(table);
    }
    return tables;
}

std::shared_ptr<PlayTable> CardRoom::FindSeat(uint64_t uid, TableCondition::Compare wanted)
{
    // This comes before the search, so that a deserted tournament isn't offered again. Only the
    // map's share is dropped: whoever still holds the pointer keeps the table alive.
    std::erase_if(_tables, [](const auto& entry) {
        return ConditionOf(*entry.second).Rule == GameRule::Tournament && !entry.second->HasGuests();
    });
    std::shared_ptr<PlayTable> best; // the liveliest
    for (const auto& table : List(wanted)) {
        const auto* const tournament = dynamic_cast<const Tournament*>(table.get());
        if (!table->HasFreeSeat() || table->Has(uid) || (tournament && tournament->HasBegun()))
            continue;
        // The map is sorted by number and the comparison is strict, so of equally busy tables the
        // one with the lowest number wins.
        if (!best || table->Sitters().size() > best->Sitters().size())
            best = table;
    }
    if (best)
        return best;
    // Max can be searched for, but a new table needs a definite speed and size.
    if (wanted.Speed == GameSpeed::Max)
        wanted.Speed = GameSpeed::Fast;
    if (wanted.Players == GamePlayers::Max)
        wanted.Players = GamePlayers::Nine;
    return Open(wanted, int(wanted.Players) - 1);
}

void CardRoom::Close()
{
    // Close comes before the map lets go of the tables, as that may destroy them.
    for (const auto& [number, table] : _tables)
        table->Close();
    _tables.clear();
}
