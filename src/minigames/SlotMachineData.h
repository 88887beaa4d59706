#pragma once
#include <vector>

#include "protocol/Money.h"

// A spin as the server answers it. Rows count from 1 along the reels' strip.
struct PlaySlotMachineData {
    Money WinMoney;
    std::vector<uint32_t> RealReelNums; // where each reel stops; an odd row lies between two symbols
    uint32_t PayTableIndex = 0; // the row won, from 1 on; 0 without a win
};

enum class SlotStateType {
    kReady,
    kStart, // the server is asked
    kReelSpin,
    kWinResult, // all reels have shown their rows
};

enum class SlotPlayModeType {
    kSlotPlayManual,
    kSlotPlayAuto, // one spin follows the other
    kSlotPlayReadyAuto, // the button is held in manual mode
    kSlotPlayReadyManual, // and in auto mode
};

enum class MinBetType { kMinBet1, kMinBet2, kMinBet3 };
