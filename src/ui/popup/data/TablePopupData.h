#pragma once
#include <cstdint>
#include <string>

#include "protocol/GameTypes.h"
#include "protocol/Money.h"

// What the pop-ups open with that belong to a table.

struct BuyinPopupData {
    BuyinType reason = BuyinType::Rebuyin;
    uint32_t tableNumber = 0;
    int32_t seatNumber = 0;
};

struct ExchangePopupData {
    uint32_t tableNumber = 0;
    int32_t seatNumber = 0;
};

struct TournamentBlindPopupData {
    Money SmallBlind;
};

struct TournamentResultPopupData {
    Money Prize;
    int32_t Ranking = 0; // from 1
    bool IsSeen = false; // it was celebrated before its table went
};

struct HandTreePopupData {
    std::string Cards; // the player's own and the table's, as "Ah Kd 2c 7h 7s"; may be empty
};

struct RangeGuidePopupData {
    HandRangeType Type = HandRangeType::Ring;
};
