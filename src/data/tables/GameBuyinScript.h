/*
 * Keeps ring and tournament levels apart in two maps, which the constructor fills and the getters
 * only read. An index has a meaning only within its kind: the same number may stand for different
 * stakes in both, so one from GetRingBuyinIndexes belongs with the ring getters.
 */
#pragma once
#include <vector>

#include "engine/basics/OrderedMap.h"
#include "protocol/Money.h"

namespace kuvbase {
class GameDB;
}

// The stakes of ring games and tournaments by their index. An unknown index gives zeros.
class GameBuyinScript {
public:
    explicit GameBuyinScript(kuvbase::GameDB* gameDB);

    // Built anew on each call; a caller that needs it repeatedly should keep it.
    std::vector<int32_t> GetRingBuyinIndexes() const;
    Money GetRingSmallBlind(int32_t buyinIdx) const;
    Money GetRingMinBuyin(int32_t buyinIdx) const;
    Money GetRingMaxBuyin(int32_t buyinIdx) const;

    std::vector<int32_t> GetTournamentBuyinIndexes() const;
    Money GetTournamentBuyinMoney(int32_t buyinIdx) const;
    int32_t GetTournamentBuyinTaxPercent(int32_t buyinIdx) const;

private:
    struct RingData {
        Money sbilndMoney, minBuyinMoney, maxBuyinMoney;
    };
    struct TournamentData {
        Money buyinMoney;
        int32_t taxPercent;
    };

    OrderedMap<int32_t, RingData> _ringData;
    OrderedMap<int32_t, TournamentData> _tournamentData;
};
