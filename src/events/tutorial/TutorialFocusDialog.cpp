#include "events/tutorial/TutorialFocusDialog.h"

#include <algorithm>

#include "engine/core/SceneObject.h"
#include "engine/view/Camera.h"
#include "engine/view/Rect.h"

// In the world, whose view is 2 high.
static constexpr float kRoom = 0.1f, kFromScreensEdge = 0.022f;

void TutorialFocusDialog::OnStarted()
{
    TutorialDialog::OnStarted();
    _camera = Camera::ForLayer(Object().Layer());
    _uiRect = Rect::Of(Object());
}

Rectangle TutorialFocusDialog::GetFocusRect() const
{
    if (!_uiRect || !_camera)
        return {};
    const auto view = _camera->Corners(_camera->Object().LocalPosition().Z), control = _uiRect->WorldCorners();
    const float width = view[2].X - view[0].X, height = view[2].Y - view[0].Y;
    const float left = std::max(control[0].X - kRoom, view[0].X + kFromScreensEdge);
    const float bottom = std::max(control[0].Y - kRoom, view[0].Y + kFromScreensEdge);
    const float right = std::min(control[2].X + kRoom, view[2].X - kFromScreensEdge);
    const float top = std::min(control[2].Y + kRoom, view[2].Y - kFromScreensEdge);
    return { (left - view[0].X) / width, (bottom - view[0].Y) / height, (right - left) / width,
        (top - bottom) / height };
}
