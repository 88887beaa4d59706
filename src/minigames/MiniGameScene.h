#pragma once
#include "table/model/HoldemGameScene.h"

// The scene of the mini-games that don't stand beside the tables. Their screen comes by itself, and goes with the
// scene.
class MiniGameScene : public HoldemGameScene {
    void OpenPlace(bool isOpen) override;
};
