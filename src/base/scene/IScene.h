#pragma once
#include "base/scene/SceneType.h"
#include "engine/core/Component.h"

// One screen's set-up and tear-down, run by SceneManager in the order that stands there. Its component is made at the
// first change to it and stays; it is enabled while its scene is the current one.
class IScene : public Component {
public:
    bool isInit() const { return _isInit; }
    Routine Init();

    virtual Routine OnInit() { co_return; } // once, before the first use
    virtual Routine OnLoad(SceneType sceneType, SceneType prevSceneType) { co_return; }
    virtual Routine OnUnload(SceneType sceneType, SceneType nextSceneType) { co_return; } // the next one has begun
    virtual Routine OnBegin(SceneType sceneType, SceneType prevSceneType) { co_return; }
    virtual Routine OnEnd(SceneType sceneType, SceneType nextSceneType) { co_return; }
    virtual Routine OnCompleteChange(SceneType sceneType, SceneType prevSceneType) { co_return; }
    virtual Routine OnRefresh() { co_return; } // asked for while it is the current one

private:
    bool _isInit = false;
};
