#pragma once
#include "engine/core/Component.h"

class BlinkEffect;

// Blinks the sign of the network while the server hasn't been heard for a while.
class ConnectionStatusUI : public Component {
private:
    void OnCreated() override;
    void OnFrame() override;
    void Show(SceneObject* icon);

    Ref<BlinkEffect> _blindEffect;
    Ref<SceneObject> _mobileObj, _wifiObj;
};
