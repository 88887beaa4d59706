#pragma once
#include "engine/core/Component.h"
#include "engine/core/Maths.h"

// On screens narrower than the interface was laid out for, shows more of its height, so that all of its width is seen.
class FitUIRootHeightOnDevice : public Component {
public:
    static void Describe(ComponentInfo& info);

private:
    void OnStarted() override;
    void OnFrame() override;

    Vector2 _workScreenSize;
    int _height = 0; // of the root, on a screen that is wide enough
    float _aspect = 0; // that it fits now
};
