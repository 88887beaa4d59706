#pragma once
#include "table/hand/HandConst.h"

namespace pelnarpoker_hand {
// Letters of cards; a blank for anything else.
struct HandHelper {
    // From 0 for the deuce to 12 for the ace.
    static char GetRankByShiftCount(int shiftCount)
    {
        return shiftCount >= 0 && shiftCount < HandConst::AllRanksCount ? "23456789TJQKA"[shiftCount] : ' ';
    }
    static char GetSuit(HandConst::SuitType suit, bool upper)
    {
        if (suit < HandConst::SuitType::Clubs || suit >= HandConst::SuitType::Max)
            return ' ';
        return (upper ? "CDHS" : "cdhs")[int(suit)];
    }
};
} // namespace pelnarpoker_hand
