#pragma once
#include "base/IScene.h"

// The scene of the mini-games that don't stand beside the tables.
class MiniGameScene : public IScene {
public:
    Routine OnInit() override { co_return; }
    Routine OnLoad(SceneType sceneType, SceneType prevSceneType) override;
    Routine OnUnload(SceneType sceneType, SceneType nextSceneType) override;
    Routine OnBegin(SceneType sceneType, SceneType prevSceneType) override;
    Routine OnEnd(SceneType sceneType, SceneType nextSceneType) override;
    Routine OnCompleteChange(SceneType sceneType, SceneType prevSceneType) override;
    Routine OnRefresh() override { co_return; }
};
