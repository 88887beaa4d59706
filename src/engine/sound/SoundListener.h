#pragma once
#include "engine/core/Component.h"

// Where sounds in space are heard. There is one; the camera over the tables carries it.
class SoundListener : public Component {
public:
    static const SceneObject* Find();

private:
    void OnEnabled() override;
};
