#pragma once
#include "engine/core/Clock.h"

// Whether a list has come for which the server was asked. Times are game time.
class ListLoad {
public:
    void Ask()
    {
        _hasFailed = HasFailed();
        _end = Clock::GameTime() + kTimeout;
    }
    void End(bool isLoaded)
    {
        _hasFailed = !isLoaded;
        _end = 0;
    }
    bool IsAsked() const { return Clock::GameTime() < _end; }
    bool IsAwaited() const { return _end > 0; } // also when it is late
    // Refused, or not there in time; until it comes.
    bool HasFailed() const { return _hasFailed || (IsAwaited() && !IsAsked()); }

private:
    static constexpr double kTimeout = 10; // seconds

    bool _hasFailed = false;
    double _end = 0;
};
