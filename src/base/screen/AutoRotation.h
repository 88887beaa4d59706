#pragma once
#include "engine/core/Component.h"
#include "engine/core/Maths.h"

// Turns its object about an axis, clockwise as the screen shows it.
class AutoRotation : public Component {
public:
    static void Describe(ComponentInfo& info);

private:
    void OnFrame() override;

    Vector3 _axis { 0, 0, 1 };
    float _anglePerSec = 50; // degrees
};
