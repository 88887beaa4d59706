#pragma once
#include "engine/core/Component.h"

// Gives the camera on its object a fixed shape at its start.
class CameraAspect : public Component {
public:
    static void Describe(ComponentInfo& info);

private:
    void OnStarted() override;

    float _aspect = 0; // width through height; 0: the screen's
};
