#include "engine/view/TouchMute.h"

#include "engine/core/SceneObject.h"

bool TouchMute::IsOn(const SceneObject& object)
{
    const auto* const mute = object.GetComponentAbove<TouchMute>();
    return mute && mute->IsEnabled();
}
