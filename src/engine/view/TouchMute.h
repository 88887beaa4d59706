#pragma once
#include "engine/core/Component.h"

// While it is enabled, what lies below its object still covers what is behind, but is told of no touch that begins.
class TouchMute : public Component {
public:
    static void Describe(ComponentInfo&) { }

    // Of the object or any above it.
    static bool IsOn(const SceneObject& object);
};
