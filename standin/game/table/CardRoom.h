#pragma once
#include "protocol/TableCondition.h"
#include "standin/game/table/PlayTable.h"

// All tables of the game server. Without levels there are none.
class CardRoom {
public:
    explicit CardRoom(StandIn& servers);

    std::shared_ptr<PlayTable> Find(uint32_t number) const;
    // Those where the player sits or watches.
    std::vector<std::shared_ptr<PlayTable>> Of(uint64_t uid) const;
    std::vector<std::shared_ptr<PlayTable>> List(const TableCondition::Compare& wanted) const;
    // With a free seat, at which he isn't yet; opened when there is none. None for an unknown level.
    std::shared_ptr<PlayTable> FindSeat(uint64_t uid, TableCondition::Compare wanted);
    // Players get back what they have at the tables.
    void Close();

private:
    std::shared_ptr<PlayTable> Open(const TableCondition::Compare& condition, int bots);

    StandIn& _servers;
    std::map<uint32_t, std::shared_ptr<PlayTable>> _tables;
    uint32_t _lastNumber = 100;
};
