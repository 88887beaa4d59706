/*
 * Works out which part of the camera's view the step's control takes up. OnStarted keeps the
 * camera and the control's rectangle; GetFocusRect reads both anew at each call, so the result
 * follows whatever moves.
 */
#include "events/tutorial/TutorialFocusDialog.h"

#include <algorithm>

#include "engine/core/ComponentInfo.h"
#include "engine/core/SceneObject.h"
#include "engine/view/Camera.h"
#include "engine/view/Rect.h"

static constexpr float kFromScreensEdge = 0.022f; // in the world

void TutorialFocusDialog::Describe(ComponentInfo& info)
{
    TutorialDialog::Describe(info);
    info.Field("room", &TutorialFocusDialog::_room);
}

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
    // The room is added first and the limit applied after, so the edge of the opening stays in
    // view even for a control in a corner.
    const float left = std::max(control[0].X - _room, view[0].X + kFromScreensEdge);
    const float bottom = std::max(control[0].Y - _room, view[0].Y + kFromScreensEdge);
    const float right = std::min(control[2].X + _room, view[2].X - kFromScreensEdge);
    const float top = std::min(control[2].Y + _room, view[2].Y - kFromScreensEdge);
    // In a view from -1 to 1, a control from -0.3 to 0.1 with 0.1 of room spans -0.4 to 0.2: it
    // begins at 0.6 / 2 = 0.3 and is 0.6 / 2 = 0.3 high.
    return { (left - view[0].X) / width, (bottom - view[0].Y) / height, (right - left) / width,
        (top - bottom) / height };
}
