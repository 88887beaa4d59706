#pragma once
#include <limits>
#include <vector>

#include "protocol/Money.h"

namespace kuvbase {
class GameDB;
}

// The chips for logging in day after day.
class DailyBonusScript {
public:
    explicit DailyBonusScript(kuvbase::GameDB* gameDB);

    // Zero for a day that isn't in the table.
    Money GetReward(int32_t dayIdx) const;
    int32_t GetStartDayIdx() const { return _startDayIdx; }
    int32_t GetEndDayIdx() const { return _endDayIdx; }

private:
    std::vector<std::pair<int32_t, Money>> _dataTable;
    int32_t _startDayIdx = std::numeric_limits<int32_t>::max();
    int32_t _endDayIdx = std::numeric_limits<int32_t>::min();
};
