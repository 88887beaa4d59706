#pragma once
#include "engine/core/Component.h"

class Camera;

// The whole screen as something to touch: gestures on its object are seen through this camera.
class TouchLayer : public Component {
public:
    static void Describe(ComponentInfo& info);

    // Until one is set, the camera that draws the object's layer; none is a normal answer.
    Camera* GetCamera() const;

private:
    Ref<Camera> _camera;
};
