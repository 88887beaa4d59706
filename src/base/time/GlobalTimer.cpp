/*
 * Adds up real time in scaled steps, each cut to kMaxDeltaTime.
 */
#include "base/time/GlobalTimer.h"

#include <algorithm>

#include "engine/core/Clock.h"

void GlobalTimer::SetPause(bool isPause)
{
    if (_isPaused == isPause)
        return;
    _isPaused = isPause;
    if (!isPause)
        _elapsedTimeInRealTime = Clock::RealTime(); // the pause enters no step
}

void GlobalTimer::Proc()
{
    if (_isPaused) {
        _deltaTime = 0;
        return;
    }
    const double now = Clock::RealTime();
    // The first step has no earlier reading and adds 0. Later, 0.25 s at scale 2 gives 0.5, cut to
    // 0.333.
    if (_isInited)
        _deltaTime = std::clamp(float(now - _elapsedTimeInRealTime) * timeScale, 0.0f, kMaxDeltaTime);
    _elapsedTime += _deltaTime;
    _elapsedTimeInRealTime = now;
    _isInited = true;
}
