/*
 * Passes presses and drags on its object to a scroll area, and takes the press from Input whenever
 * the area answers that the finger scrolls. It counts its own fingers, because the area's count
 * covers several handles and must be given back in full.
 */
#include "engine/view/ScrollHandle.h"

#include "engine/core/ComponentInfo.h"
#include "engine/view/Camera.h"
#include "engine/view/Input.h"
#include "engine/view/ScrollArea.h"

void ScrollHandle::Describe(ComponentInfo& info) { info.Field("area", &ScrollHandle::_area); }

ScrollArea* ScrollHandle::Area() const { return _area ? _area.Get() : Object().GetComponentAbove<ScrollArea>(); }

// Nobody tells it of the releases any more.
void ScrollHandle::OnDestroyed()
{
    ScrollArea* area = Area();
    // Zero seconds held keeps the area from working out a swipe speed.
    for (; area && _fingers > 0; --_fingers)
        area->Release(0);
}

void ScrollHandle::OnPress(bool pressed)
{
    // A disabled handle takes no new press but still passes on the release of one it counted.
    if (pressed ? !IsEnabled() : _fingers == 0)
        return;
    _fingers += pressed ? 1 : -1;
    ScrollArea* area = Area();
    Input& input = Input::Get();
    if (area && (pressed ? area->Press() : area->Release(input.HeldSeconds())))
        input.TakePress();
}

void ScrollHandle::OnDrag(Vector2 way)
{
    ScrollArea* area = Area();
    const Camera* camera = Camera::ForLayer(Object().Layer());
    if (!area || !camera || !IsEnabled())
        return;
    const SceneObject* space = area->Object().Parent();
    // The difference of two points drops the camera's position and leaves a pure direction, which
    // then goes into the space of the area's local position.
    const Vector3 inWorld = camera->ToWorld(way) - camera->ToWorld({});
    if (area->DragBy((space ? space->World().Inverse().Direction(inWorld) : inWorld).XY()))
        Input::Get().TakePress();
}
