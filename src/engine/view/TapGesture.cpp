/*
 * Remembers where and when a finger was pressed, and calls Tapped on release; being taken, moving
 * too far or lasting too long is checked first, so a late release is no tap.
 */
#include "engine/view/TapGesture.h"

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
    if (phase == Phase::Press) {
        _start = _position;
        _startTime = _time;
    } else if (phase == Phase::Taken || Distance(_start, _position) > _distance || _time - _startTime > _seconds) {
        _follows = false;
    } else if (phase == Phase::Release) {
        Tapped();
    }
}
