/*
 * Adds up frame times until they reach mTime, then runs the callbacks; _isEvented keeps a timer
 * without a loop quiet until ResetTime.
 */
#include "base/time/TimerEvent.h"

#include "engine/core/Clock.h"
#include "engine/core/ComponentInfo.h"

void TimerEvent::Describe(ComponentInfo& info)
{
    info.Field("time", &TimerEvent::mTime);
    info.Field("ignoresTimeScale", &TimerEvent::mIsIgnoreTimeScale);
    info.Field("loops", &TimerEvent::mLoop);
    info.Field("finished", &TimerEvent::onFinished);
    info.Handler("ResetTime", &TimerEvent::ResetTime);
}

void TimerEvent::ResetTime()
{
    _tick = 0;
    _isEvented = false;
}

void TimerEvent::OnFrame()
{
    _tick += mIsIgnoreTimeScale ? Clock::UnscaledDelta() : Clock::GameDelta();
    if (_isEvented || _tick < mTime)
        return;
    // First, so that a callback may reset it.
    _isEvented = !mLoop;
    // The excess is dropped: with mTime 1 and frames of 0.4 s, a loop fires every 1.2 s.
    if (mLoop)
        _tick = 0;
    onFinished.Run();
}
