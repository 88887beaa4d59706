/*
 * Measures half the view in the parent's units each frame, and places and scales the object only
 * when the result has changed.
 */
#include "ui/screen/ScreenAnchor.h"

#include "engine/core/ComponentInfo.h"
#include "engine/core/SceneObject.h"
#include "engine/view/Camera.h"
#include "ui/screen/ScreenManager.h"

// A tablet's width holds 1024 points of the design, a phone's 1280.
static constexpr float kTabletScale = 1280.0f / 1024;

void ScreenAnchor::Describe(ComponentInfo& info)
{
    info.Field("edge", &ScreenAnchor::_edge);
    info.Field("isForTablet", &ScreenAnchor::_isForTablet);
}

void ScreenAnchor::OnFrame()
{
    const Camera* const camera = Camera::ForLayer(Object().Layer());
    if (!camera || !Object().Parent())
        return;
    // A half height of 1 under a parent scale of 0.0025 gives 400; at aspect 1.5, edge 1 -1 then
    // stands at 600, -400.
    const float halfHeight = camera->HalfHeight() / Object().Parent()->Scale().Y;
    const Vector3 now { halfHeight * camera->Aspect(), halfHeight,
        ScreenManager::Instance()->IsTablet() && !_isForTablet ? kTabletScale : 1 };
    // The scale is at least 1, so the empty value that OnEnabled leaves never matches.
    if (now == _seen)
        return;
    _seen = now;
    Object().SetLocalPosition({ _edge.X * now.X, _edge.Y * now.Y });
    Object().SetLocalScale(Vector3::One() * now.Z);
}
