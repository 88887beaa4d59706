/*
 * Maps a time base to its clock function before it touches the object, so that an unknown one adds
 * no component.
 */
#include "base/time/TimerOldFactory.h"

#include "base/log/LogWriter.h"
#include "engine/core/Clock.h"
#include "engine/core/SceneObject.h"

static double (*FunctionOf(TimeFuncType type))()
{
    switch (type) {
    case TimeFuncType::RealTime:
        return &Clock::RealTime;
    case TimeFuncType::EngineTime:
        return &Clock::GameTime;
    case TimeFuncType::EngineTimeUnscaled:
        return &Clock::UnscaledTime;
    case TimeFuncType::EngineFixedTime:
        return &Clock::FixedTime;
    }
    // Reached only by a value outside the enumerators, such as a cast number.
    return nullptr;
}

TimerOld* TimerOldFactory::CreateTimer(SceneObject& object, TimeFuncType type)
{
    const auto function = FunctionOf(type);
    if (!function) {
        LogWriter::WriteErrorAll("[TimerOld] time fuction have not been assigned yet");
        return nullptr;
    }
    TimerOld& timer = object.AddComponent<TimerOld>();
    // A new timer has the game clock; it is replaced before the caller can start it.
    timer.timeFunc = function;
    return &timer;
}
