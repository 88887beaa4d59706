#pragma once
#include <functional>

#include "base/shared/SingletonComponent.h"

// Finds the newest published version of the app: on its page in the store or, when that shows none, in a small file.
class NewVersionChecker : public SingletonComponent<NewVersionChecker> {
public:
    static void Describe(ComponentInfo& info);

    std::string fallbackUrl; // the folder of that file; empty for none
    std::string version; // found last; empty for none

    // Ends an earlier check silently. The result comes once.
    void GetVersion(std::function<void(const std::string& version)> onResult);

private:
    Routine Check(std::function<void(const std::string& version)> onResult);

    RoutineHandle _check;
};
