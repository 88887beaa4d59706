#pragma once
#include "engine/core/Component.h"

// The screen behind one pop-up, whose object is its child.
class IPopupBackground : public Component {
public:
    virtual void OnOpen() = 0;
    // While the pop-up's object file loads.
    virtual void OnReadyLoad() = 0;
    virtual void OnFinishLoad() = 0;
    virtual Routine BeginOpen() = 0;
    virtual Routine BeginClose() = 0;
};
