#pragma once
#include "protocol/Money.h"

// How the player has played so far. Rates are percent, as the server counts them.
struct HoldemPlayStatData {
    std::string bestHand; // "Ah Kh Qh Jh Th"
    Money maxWonMoney;
    uint32_t winCnt = 0, handCnt = 0;
    uint32_t flopCnt = 0; // hands that saw the flop
    uint32_t sdCnt = 0, sdWinCnt = 0; // showdowns
    uint32_t foldCnt = 0, preflopFoldCnt = 0, flopFoldCnt = 0, turnFoldCnt = 0, riverFoldCnt = 0;

    float winRate = 0, flopRate = 0;
    float WTSD = 0, WSD = 0; // went to showdown, won there
    float foldRate = 0, preflopFoldRate = 0, flopFoldRate = 0, turnFoldRate = 0, riverFoldRate = 0;
};
