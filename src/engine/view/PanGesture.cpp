/*
 * Turns the phases of a finger into the three events of a pan. A press notes the place, moves stay
 * silent until the finger is at least _distance away from it, and a release completes only a pan
 * that has started.
 */
#include "engine/view/PanGesture.h"

#include "engine/core/ComponentInfo.h"

void PanGesture::Describe(ComponentInfo& info)
{
    Gesture::Describe(info);
    info.Field("distance", &PanGesture::_distance);
    info.Field("onStart", &PanGesture::Started);
    info.Field("onMove", &PanGesture::Moved);
    info.Field("onComplete", &PanGesture::Completed);
}

void PanGesture::Follow(Phase phase)
{
    if (phase == Phase::Press) {
        if (std::exchange(_pans, false))
            Completed(); // another finger takes over
        _start = _position;
        return;
    }
    if (phase == Phase::Move) {
        if (!_pans && Distance(_start, _position) >= _distance) {
            _pans = true;
            // Handlers of Started find the place of the press as the position; the real one is
            // back before Moved runs in the same phase.
            const Vector2 now = std::exchange(_position, _start);
            Started();
            _position = now;
        }
        if (_pans)
            Moved();
    } else if (phase == Phase::Release && std::exchange(_pans, false)) {
        Completed();
    }
}
