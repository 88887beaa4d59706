#include "standin/game/minigame/SlotReels.h"

namespace {
constexpr uint64_t kClub = 1;
constexpr uint32_t kRowOfOneClub = 1, kRowOfTwoClubs = 2;
// By symbol: chip, club, diamond, heart, spade, clover, horseshoe, seven, lamp, crown.
constexpr uint32_t kRowOfThree[] = { 6, 3, 4, 4, 4, 5, 6, 7, 8, 9 };
constexpr uint64_t kFactors[] = { 0, 1, 4, 12, 25, 50, 100, 300, 400, 600 };
} // namespace

SlotReels::Result SlotReels::Stop(const std::array<int, kReels>& stops) const
{
    Result result;
    std::array<uint64_t, kReels> symbols {};
    for (size_t i = 0; i < kReels; ++i) {
        result.Rows[i] = uint32_t(stops[i] + 1) * 2;
        symbols[i] = _strip.at(result.Rows[i] - 1);
    }
    size_t winning = kReels;
    if (symbols[0] == symbols[1] && symbols[1] == symbols[2]) {
        result.PayRow = kRowOfThree[symbols[0]];
    } else if (symbols[0] == kClub) {
        result.PayRow = symbols[1] == kClub ? kRowOfTwoClubs : kRowOfOneClub;
        winning = result.PayRow;
    }
    // What has no part in the win rests between two symbols.
    for (size_t i = winning; i < kReels; ++i)
        --result.Rows[i];
    result.Factor = kFactors[result.PayRow];
    return result;
}
