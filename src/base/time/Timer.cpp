/*
 * Computes a span from clock readings taken at start, suspend and query, so it needs no step per
 * frame of its own.
 */
#include "base/time/Timer.h"

#include "base/time/GlobalTimerManager.h"

// At the app's end the clocks may be gone already.
static const GlobalTimer* ClockOf(GlobalTimer::TimerType type)
{
    GlobalTimerManager* const manager = GlobalTimerManager::Instance();
    return manager ? &manager->GetTimer(type) : nullptr;
}

float Timer::Now() const
{
    const GlobalTimer* const clock = ClockOf(_timerType);
    return clock ? clock->GetElapsedTime() : _startTime;
}

void Timer::Start(float targetTime)
{
    if (_isStarted)
        return;
    _isStarted = true;
    _isPaused = false;
    _startTime = Now();
    _lastStopTime = _suspendRevTime = 0;
    _targetTime = targetTime;
}

void Timer::Suspend()
{
    if (!_isStarted || _isPaused)
        return;
    _isPaused = true;
    _lastStopTime = Now();
}

void Timer::Resume()
{
    if (!_isPaused)
        return;
    _isPaused = false;
    // The sum only goes down: started at 5, suspended at 10 and resumed at 14, it holds -4, and at
    // 16 the span is 16 - 5 - 4 = 7.
    _suspendRevTime -= Now() - _lastStopTime;
}

float Timer::GetElapsedTime() const
{
    if (!_isStarted)
        return 0;
    // The scale applies to the whole span, so changing it also changes the time already measured.
    return ((_isPaused ? _lastStopTime : Now()) - _startTime + _suspendRevTime) * timeScale;
}

float Timer::GetDeltaTime() const
{
    const GlobalTimer* const clock = ClockOf(_timerType);
    return _isStarted && !_isPaused && clock ? clock->GetDeltaTime() * timeScale : 0;
}
