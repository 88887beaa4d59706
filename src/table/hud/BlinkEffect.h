#pragma once
#include "engine/core/Component.h"

// Switches another object on and off.
class BlinkEffect : public Component {
public:
    static void Describe(ComponentInfo& info);

    SceneObject* target() const { return _target.Get(); }
    // It changes for the first time after a whole interval. What blinked before stays as it is.
    void SetTarget(SceneObject* target);

private:
    void OnFrame() override;

    Ref<SceneObject> _target;
    float blinkInterval = 0.5f; // seconds
    double _lastBlinkTime = 0;
};
