#pragma once
#include <vector>

#include "protocol/Money.h"

namespace kuvbase {
class GameDB;
}

// The bets of the video poker, smallest first.
class MiniJacksBettingInfo {
public:
    explicit MiniJacksBettingInfo(kuvbase::GameDB* gameDB);

    const std::vector<Money>& GetBettingList() const { return _data; }

private:
    std::vector<Money> _data;
};
