#pragma once
#include "engine/core/Component.h"
#include "engine/core/Maths.h"

class Camera;

// Keeps what a camera shows as wide as the layout wants it, whatever the screen's shape.
class ScreenResizeEventFit : public Component {
public:
    static void Describe(ComponentInfo& info);

private:
    void OnStarted() override;
    void OnDestroyed() override;
    void OnScreenResize(Vector2 size);
    float ReferenceRatio() const;

    Ref<Camera> watchCamera;
    bool isTabletBase = false;
    float _nearPlaneHalfWidth = 0; // world units
};
