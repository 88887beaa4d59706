/*
 * Each frame covers a share of the way that is left and moves through the area, so that the clip
 * offset keeps step with the object. There is one spring per object: Begin overwrites its target
 * and callback.
 */
#include "engine/view/ScrollSpring.h"

#include "engine/core/Clock.h"
#include "engine/core/SceneObject.h"
#include "engine/view/ScrollArea.h"

static constexpr float kNear = 0.5f; // units; the rest is jumped

ScrollSpring& ScrollSpring::Begin(ScrollArea& area, Vector3 target, float strength, Callback onFinished)
{
    ScrollSpring& spring = area.Object().GetOrAddComponent<ScrollSpring>();
    spring._area = &area;
    spring._target = target;
    spring._strength = strength;
    spring._onFinished = std::move(onFinished);
    spring._running = true;
    return spring;
}

void ScrollSpring::OnFrame()
{
    if (!_running || !_area)
        return;
    const Vector3 place = Object().LocalPosition();
    // The share follows the time passed, so frame rate doesn't matter: at strength 1, about 2% of
    // the way is left after half a second.
    const Vector3 next = Lerp(place, _target, 1 - std::exp(-8 * _strength * Clock::UnscaledDelta()));
    if ((_target - next).Length() > kNear) {
        _area->MoveTo(next);
        return;
    }
    _area->MoveTo(_target);
    // What runs when the clipping moves may have begun another spring.
    if (_running && Object().LocalPosition() == _target) {
        _running = false;
        // Emptied before it runs, so that a spring begun inside the callback keeps its own.
        std::exchange(_onFinished, {})();
    }
}
