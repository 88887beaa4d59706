#pragma once
#include "base/scene/IScene.h"

// The scene around the tables. The table manager asks for it with the first table, and for the main menu after the
// last.
class HoldemGameScene : public IScene {
public:
    Routine OnLoad(SceneType sceneType, SceneType prevSceneType) override;
    Routine OnUnload(SceneType sceneType, SceneType nextSceneType) override;
    Routine OnBegin(SceneType sceneType, SceneType prevSceneType) override;
    Routine OnEnd(SceneType sceneType, SceneType nextSceneType) override;
    Routine OnCompleteChange(SceneType sceneType, SceneType prevSceneType) override;

private:
    virtual void OpenPlace(bool isOpen); // and leave it
};
