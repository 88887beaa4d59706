/*
 * Adjusts the camera's vertical extent to each new screen shape so that the horizontal one stays
 * the same. For a perspective camera OnStarted measures the width to keep; for an orthographic one
 * it follows from the reference ratio alone.
 */
#include "ui/screen/ScreenResizeEventFit.h"

#include <cmath>

#include "engine/core/ComponentInfo.h"
#include "engine/view/Camera.h"
#include "ui/screen/ScreenManager.h"

static constexpr float kDegrees = 57.29577951f; // a radian

void ScreenResizeEventFit::Describe(ComponentInfo& info)
{
    info.Field("watchCamera", &ScreenResizeEventFit::watchCamera);
    info.Field("isTabletBase", &ScreenResizeEventFit::isTabletBase);
}

float ScreenResizeEventFit::ReferenceRatio() const
{
    const ScreenManager* screen = ScreenManager::Instance();
    return isTabletBase ? screen->baseTabletScreenRatio : screen->baseMobileScreenRatio;
}

void ScreenResizeEventFit::OnStarted()
{
    Component::OnStarted();
    if (watchCamera && !watchCamera->IsOrthographic()) {
        _nearPlaneHalfWidth =
            ReferenceRatio() * std::tan(watchCamera->FieldOfView() / 2 / kDegrees) * watchCamera->NearDistance();
    }
    // Must come after the measurement: registering calls OnScreenResize at once, and that changes
    // the field of view.
    ScreenManager::Instance()->AddScreenResizeEventObserver({ this, &ScreenResizeEventFit::OnScreenResize });
}

void ScreenResizeEventFit::OnDestroyed()
{
    // The manager may already be gone when everything is torn down.
    if (ScreenManager* screen = ScreenManager::Instance())
        screen->RemoveScreenResizeEventObserver({ this, &ScreenResizeEventFit::OnScreenResize });
    Component::OnDestroyed();
}

void ScreenResizeEventFit::OnScreenResize(Vector2 size)
{
    if (!watchCamera)
        return;
    const float ratio = size.X / size.Y;
    // With a reference ratio of 1.5 on a screen of 2, the half height is 0.75 and the half width
    // 0.75 * 2 = 1.5.
    if (watchCamera->IsOrthographic())
        watchCamera->SetHalfHeight(ReferenceRatio() / ratio);
    else
        watchCamera->SetFieldOfView(
            2 * kDegrees * std::atan(_nearPlaneHalfWidth / ratio / watchCamera->NearDistance()));
}
