#pragma once
#include "base/scene/IScene.h"

// The first scene: shows the logo, opens user.db and moves on to the patch.
class InitScene : public IScene {
public:
    Routine OnInit() override;
    Routine OnLoad(SceneType sceneType, SceneType prevSceneType) override;
    Routine OnUnload(SceneType, SceneType) override { co_return; }
    Routine OnBegin(SceneType, SceneType) override { co_return; }
    Routine OnEnd(SceneType, SceneType) override { co_return; }
    Routine OnCompleteChange(SceneType, SceneType) override { co_return; }
    Routine OnRefresh() override { co_return; }

private:
    Ref<SceneObject> logo; // none when the start scene has none
};
