#include "engine/view/TapGesture.h"

#include "engine/core/Clock.h"
#include "engine/core/ComponentInfo.h"

void TapGesture::Describe(ComponentInfo& info)
{
    Gesture::Describe(info);
    info.Field("distance", &TapGesture::_distance);
    info.Field("seconds", &TapGesture::_seconds);
    info.Field("onTap", &TapGesture::Tapped);
}

void TapGesture::Follow(Phase phase)
{
    const double now = Clock::UnscaledTime();
    if (phase == Phase::Press) {
        _start = _position;
        _startTime = now;
    } else if (phase == Phase::Taken || Distance(_start, _position) > _distance || now - _startTime > _seconds) {
        _follows = false;
    } else if (phase == Phase::Release) {
        Tapped();
    }
}
