#include "engine/view/ScrollHandle.h"

#include "engine/core/ComponentInfo.h"
#include "engine/view/Camera.h"
#include "engine/view/Input.h"
#include "engine/view/ScrollArea.h"

void ScrollHandle::Describe(ComponentInfo& info) { info.Field("area", &ScrollHandle::_area); }

ScrollArea* ScrollHandle::Area() const { return _area ? _area.Get() : Object().GetComponentAbove<ScrollArea>(); }

// Nobody tells it of the release any more.
void ScrollHandle::OnDestroyed()
{
    if (_held)
        OnPress(false);
}

void ScrollHandle::OnPress(bool pressed)
{
    _held = pressed;
    ScrollArea* area = Area();
    if (!area)
        return;
    if (!pressed)
        area->Release();
    else if (IsEnabled() && area->Press())
        Input::Get().TakePress();
}

void ScrollHandle::OnDrag(Vector2 way)
{
    ScrollArea* area = Area();
    const Camera* camera = Camera::ForLayer(Object().Layer());
    if (!area || !camera || !IsEnabled())
        return;
    const SceneObject* space = area->Object().Parent();
    const Vector3 inWorld = camera->ToWorld(way) - camera->ToWorld({});
    if (area->DragBy((space ? space->World().Inverse().Direction(inWorld) : inWorld).XY()))
        Input::Get().TakePress();
}
