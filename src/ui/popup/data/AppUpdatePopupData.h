#pragma once
#include <string>

#include "engine/core/Callbacks.h"

struct AppUpdatePopupData {
    enum class Type { OkOnly, YesNo };

    Type type = Type::OkOnly;
    std::string msg;
    bool managed = false; // not too many a run, nor too soon after each other; one too many closes without answer
    Delegate<bool> OnAnswer {}; // true for OK and Yes
};
