/*
 * Offers a wait that polls a condition once a frame, and a stop watch that compares clock
 * readings. The watch adds the stretch since its last resume to what earlier stretches gathered,
 * and two flag bits tell whether it is started and whether it is counting.
 */
#include "base/time/TimerOld.h"

#include <algorithm>

#include "base/log/LogWriter.h"
#include "engine/core/Clock.h"

// After a time in the background whatever came meanwhile is yet to be read.
static constexpr double kLongestRealStep = 1; // seconds

// How much later than at the last step it is. A frame's time bases count the whole frame at once.
static double StepOf(TimeFuncType type, double& lastRealTime)
{
    switch (type) {
    case TimeFuncType::RealTime: {
        const double now = Clock::RealTime();
        // The exchange stores the new reading and returns the old one, so 30 s in the background
        // count as 1.
        return std::min(now - std::exchange(lastRealTime, now), kLongestRealStep);
    }
    case TimeFuncType::EngineTime:
        return Clock::GameDelta();
    case TimeFuncType::EngineTimeUnscaled:
        return Clock::UnscaledDelta();
    case TimeFuncType::EngineFixedTime:
        return Clock::FixedDelta();
    }
    return 0;
}

Routine TimerOld::WaitForFinish(std::function<bool()> finishChecker, TimeFuncType funcType, float timeout)
{
    // Such a wait would have nothing to end it.
    if (!finishChecker && timeout < 0) {
        LogWriter::WriteWarningAll("[] Func<bool> finishChecker is null and timeout < 0. check out them.");
        co_return;
    }
    double elapsedTime = 0, lastRealTime = Clock::RealTime();
    for (;;) {
        elapsedTime += StepOf(funcType, lastRealTime);
        // The condition comes before the time-out, so one that holds in the very frame that
        // exceeds the limit is still seen.
        if (finishChecker && finishChecker())
            co_return;
        if (timeout >= 0 && elapsedTime > timeout)
            co_return;
        co_await NextFrame();
    }
}

void TimerOld::StartTimer()
{
    _lastElapsedTime = 0;
    // The clock is read here because _time may date from the last frame. Both values being equal
    // makes the watch read 0.
    _time = _lastResumeTime = timeFunc();
    SetEventBitOn(EventBitFlag::Running);
}

void TimerOld::StartTimer(float newDesireElapsedTime)
{
    desireElapsedTime = newDesireElapsedTime;
    StartTimer();
}

void TimerOld::StopTimer()
{
    SetEventBitOff(EventBitFlag::Running);
    _lastResumeTime = _lastElapsedTime = 0;
}

void TimerOld::PauseTimer()
{
    if (!IsRunning())
        return;
    // Only the Resumed bit goes, so IsStarted still holds and ResumeTimer can continue.
    SetEventBitOff(EventBitFlag::Resumed);
    _lastElapsedTime += _time - _lastResumeTime;
}

void TimerOld::ResumeTimer()
{
    if (!IsStarted() || IsRunning())
        return;
    SetEventBitOn(EventBitFlag::Resumed);
    // Started at 10, paused at 13 and resumed at 20, the watch reads 22 - 20 + 3 = 5 at 22.
    _lastResumeTime = _time;
}

float TimerOld::GetElapsedTime() const
{
    if (!IsStarted())
        return 0;
    return float(IsRunning() ? _time - _lastResumeTime + _lastElapsedTime : _lastElapsedTime);
}

float TimerOld::GetElapsedRate() const { return desireElapsedTime == 0 ? 1 : GetElapsedTime() / desireElapsedTime; }
