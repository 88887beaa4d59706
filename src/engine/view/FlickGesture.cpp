#include "engine/view/FlickGesture.h"

#include "engine/core/ComponentInfo.h"

void FlickGesture::Describe(ComponentInfo& info)
{
    Gesture::Describe(info);
    info.Field("distance", &FlickGesture::_distance);
    info.Field("seconds", &FlickGesture::_seconds);
    info.Field("onFlick", &FlickGesture::Flicked);
}

void FlickGesture::Follow(Phase phase)
{
    if (phase == Phase::Press)
        _path.clear();
    if (phase != Phase::Release)
        _path.push_back({ _time, _position });
    // The last place before the span belongs to it: the finger rested there until the next one.
    while (_path.size() > 1 && _path[1].Time <= _time - _seconds)
        _path.pop_front();
    if (phase != Phase::Release || _path.empty())
        return;
    const Vector2 start = _path.front().Position;
    _path.clear();
    if (Distance(start, _position) < _distance)
        return;
    _previous = start;
    Flicked();
}
