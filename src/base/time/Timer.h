#pragma once
#include "base/time/GlobalTimer.h"

// Measures a span on one of the global clocks.
class Timer {
public:
    explicit Timer(GlobalTimer::TimerType timerType)
        : _timerType(timerType)
    {
    }

    float timeScale = 1;

    // Does nothing while started. A target of 0 means none.
    void Start(float targetTime = 0);
    void Reset() { _isStarted = _isPaused = false; }
    void Suspend();
    void Resume();

    float GetElapsedTime() const; // seconds
    float GetDeltaTime() const;
    // Is the target reached?
    bool IsTime() const { return _isStarted && _targetTime != 0 && GetElapsedTime() >= _targetTime; }

private:
    float Now() const;

    GlobalTimer::TimerType _timerType;
    bool _isStarted = false, _isPaused = false;
    float _targetTime = 0;
    float _startTime = 0, _lastStopTime = 0; // on the clock
    float _suspendRevTime = 0; // what the suspended spans take away
};
