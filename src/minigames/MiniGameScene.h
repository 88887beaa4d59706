#pragma once
#include "table/model/HoldemGameScene.h"

// The scene of the mini-games that don't stand beside the tables. Their screen comes and goes by itself.
class MiniGameScene : public HoldemGameScene {
    void OpenPlace(bool) override { }
};
