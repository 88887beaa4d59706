#pragma once
#include "base/scene/IScene.h"

// Passed through on the way from the main menu to the main menu, which is so built anew: in another language, or for
// another player.
class ReloadScene : public IScene {
public:
    Routine OnInit() override { co_return; }
    Routine OnLoad(SceneType sceneType, SceneType prevSceneType) override;
    Routine OnUnload(SceneType, SceneType) override { co_return; }
    Routine OnBegin(SceneType, SceneType) override { co_return; }
    Routine OnEnd(SceneType, SceneType) override { co_return; }
    Routine OnCompleteChange(SceneType, SceneType) override { co_return; }
    Routine OnRefresh() override { co_return; }
};
