#pragma once
#include "base/time/TimerOld.h"

class TimerOldFactory {
public:
    // Adds a stopped timer to the object. None, with a log line, for an unknown clock.
    static TimerOld* CreateTimer(SceneObject& object, TimeFuncType type);
};
