#pragma once
#include "base/scene/IScene.h"

// The first scene: shows the logo, opens user.db and moves on to the patch.
class InitScene : public IScene {
public:
    Routine OnInit() override;
    Routine OnLoad(SceneType sceneType, SceneType prevSceneType) override;

private:
    Ref<SceneObject> logo; // none when the start scene has none
};
