/*
 * Adds a small turn to the object's local rotation in every frame.
 */
#include "base/screen/AutoRotation.h"

#include "engine/core/Clock.h"
#include "engine/core/ComponentInfo.h"
#include "engine/core/SceneObject.h"

void AutoRotation::Describe(ComponentInfo& info)
{
    info.Field("axis", &AutoRotation::_axis);
    info.Field("anglePerSec", &AutoRotation::_anglePerSec);
}

void AutoRotation::OnFrame()
{
    // A frame of 0.02 s at 50 degrees per second gives -1 degree.
    const float angle = -Clock::GameDelta() * _anglePerSec;
    Object().SetLocalRotation(Object().LocalRotation() * Quaternion::AngleAxis(angle, _axis));
}
