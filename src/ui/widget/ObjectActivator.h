#pragma once
#include "engine/core/Component.h"

// Shows and hides objects from a screen's events. Without an object it is its own.
class ObjectActivator : public Component {
public:
    static void Describe(ComponentInfo& info);

    void Activate(Ref<SceneObject> object) { SetActivate(object, true); }
    void Deactivate(Ref<SceneObject> object) { SetActivate(object, false); }
    void SetActivate(Ref<SceneObject> object, bool isActive);
    void ActivateToggle(Ref<SceneObject> object);
};
