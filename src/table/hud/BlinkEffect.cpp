/*
 * Flips the target's active state each time the interval has passed in unscaled time; a null
 * target stops it.
 */
#include "table/hud/BlinkEffect.h"

#include "engine/core/Clock.h"
#include "engine/core/ComponentInfo.h"
#include "engine/core/SceneObject.h"

void BlinkEffect::Describe(ComponentInfo& info) { info.Field("blinkInterval", &BlinkEffect::blinkInterval); }

void BlinkEffect::SetTarget(SceneObject* target)
{
    // Repeating the same target must not restart the interval, or frequent calls would keep it
    // from blinking.
    if (target == _target.Get())
        return;
    _target = target;
    _lastBlinkTime = Clock::UnscaledTime();
}

void BlinkEffect::OnFrame()
{
    if (!_target || Clock::UnscaledTime() <= _lastBlinkTime + double(blinkInterval))
        return;
    _target->SetActive(!_target->IsActive());
    _lastBlinkTime = Clock::UnscaledTime();
}
