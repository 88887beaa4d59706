#pragma once
#include "protocol/Money.h"

// All chips of a player, in full as far as that fits beside his name.
inline std::string PrintBankroll(Money bankroll)
{
    static constexpr Money kTrillion = 1'000'000'000'000;
    return "$" + (bankroll < kTrillion ? bankroll.ToString(",") : bankroll.ToShortString());
}
