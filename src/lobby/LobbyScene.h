#pragma once
#include "base/scene/IScene.h"

// A place of its own for tables to choose from. Nothing leads there: the list of tables is a pop-up.
class LobbyScene : public IScene {
public:
    Routine OnLoad(SceneType sceneType, SceneType prevSceneType) override;
    Routine OnUnload(SceneType sceneType, SceneType nextSceneType) override;
    Routine OnRefresh() override;
};
