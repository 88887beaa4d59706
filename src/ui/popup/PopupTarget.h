#pragma once
#include <string>

#include "engine/core/Component.h"

// Pop-ups open below its object, and go with it: the common interface has one, and each table.
class PopupTarget : public Component {
public:
    static void Describe(ComponentInfo& info);

private:
    void OnStarted() override;
    void OnDestroyed() override;
    Routine MoveToLayer();

    std::string targetCameraLayer; // of the camera that draws it
};
