#pragma once
#include "base/scene/SceneType.h"
#include "engine/core/Component.h"

// One screen's set-up and tear-down, run by SceneManager in the order that stands there. Its component is made at the
// first change to it and stays; it is enabled while its scene is the current one.
class IScene : public Component {
public:
    bool isInit() const { return _isInit; }
    Routine Init();

    virtual Routine OnInit() = 0; // once, before the first use
    virtual Routine OnLoad(SceneType sceneType, SceneType prevSceneType) = 0;
    virtual Routine OnUnload(SceneType sceneType, SceneType nextSceneType) = 0; // the next one has begun
    virtual Routine OnBegin(SceneType sceneType, SceneType prevSceneType) = 0;
    virtual Routine OnEnd(SceneType sceneType, SceneType nextSceneType) = 0;
    virtual Routine OnCompleteChange(SceneType sceneType, SceneType prevSceneType) = 0;
    virtual Routine OnRefresh() = 0; // asked for while it is the current one

private:
    bool _isInit = false;
};
