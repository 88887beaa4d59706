#pragma once
#include "protocol/GameTypes.h"

class SceneObject;

// Which tables the player wants. The toggles are known by their names: "fast" and "normal", "nine" and "five"; any
// other stands for all.
struct TableFilter {
    // True when the toggle is on and that is new.
    bool ChooseSpeed(const SceneObject& toggle);
    bool ChoosePlayers(const SceneObject& toggle);

    GameSpeed Speed = GameSpeed::Max;
    GamePlayers Players = GamePlayers::Max;
};
