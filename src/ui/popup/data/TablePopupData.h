#pragma once
#include <cstdint>
#include <string>

#include "protocol/GameTypes.h"
#include "protocol/Money.h"
#include "ui/popup/PopupType.h"

// What the pop-ups open with that belong to a table.

struct BuyinPopupData {
    static constexpr PopupType Popup = PopupType::Buyin;
    BuyinType reason = BuyinType::Rebuyin;
    uint32_t tableNumber = 0;
    int32_t seatNumber = 0;
};

struct ExchangePopupData {
    static constexpr PopupType Popup = PopupType::Exchange;
    uint32_t tableNumber = 0;
    int32_t seatNumber = 0;
};

struct TournamentBlindPopupData {
    static constexpr PopupType Popup = PopupType::TournamentBlind;
    Money SmallBlind;
};

struct TournamentResultPopupData {
    static constexpr PopupType Popup = PopupType::TournamentResult;
    Money Prize;
    int32_t Ranking = 0; // from 1
    bool IsSeen = false; // it was celebrated before its table went
};

struct HandTreePopupData {
    static constexpr PopupType Popup = PopupType::HandTree;
    std::string Cards; // the player's own and the table's, as "Ah Kd 2c 7h 7s"; may be empty
};

struct RangeGuidePopupData {
    static constexpr PopupType Popup = PopupType::RangeGuide;
    HandRangeType Type = HandRangeType::Ring;
};
