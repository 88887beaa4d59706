#pragma once
#include "base/scene/IScene.h"

// Does nothing: for tests that need a scene to change to.
struct EmptyScene : IScene {
    Routine OnInit() override { co_return; }
    Routine OnLoad(SceneType, SceneType) override { co_return; }
    Routine OnUnload(SceneType, SceneType) override { co_return; }
    Routine OnBegin(SceneType, SceneType) override { co_return; }
    Routine OnEnd(SceneType, SceneType) override { co_return; }
    Routine OnCompleteChange(SceneType, SceneType) override { co_return; }
    Routine OnRefresh() override { co_return; }
};
