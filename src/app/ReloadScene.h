#pragma once
#include "base/scene/IScene.h"

// Passed through on the way from the main menu to the main menu, which is so built anew: in another language, or for
// another player.
class ReloadScene : public IScene {
public:
    Routine OnLoad(SceneType sceneType, SceneType prevSceneType) override;
};
