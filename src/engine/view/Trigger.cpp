/*
 * Boils the events of an object down to OnTriggered for the one kind that is chosen. They all pass
 * through Tell; those of a toggle are listened to only between OnEnabled and OnDisabled.
 */
#include "engine/view/Trigger.h"

#include "engine/core/ComponentInfo.h"
#include "engine/view/Toggle.h"

void Trigger::Describe(ComponentInfo& info) { info.Field("on", &Trigger::Kind); }

void Trigger::OnEnabled()
{
    Animated::OnEnabled();
    if (Toggle* toggle = Object().GetComponent<Toggle>())
        toggle->Changed.Add(this, &Trigger::OnToggled);
}

void Trigger::OnDisabled()
{
    Animated::OnDisabled();
    if (Toggle* toggle = Object().GetComponent<Toggle>())
        toggle->Changed.Remove(this, &Trigger::OnToggled);
}

void Trigger::OnPress(bool pressed)
{
    // When a press was taken, Press has been told its end already, so the release is kept from it.
    // PressUp still gets it.
    const bool hasEnded = std::exchange(_pressEnded, false);
    if (pressed || !hasEnded || Kind != TriggerKind::Press)
        Tell(pressed, TriggerKind::Press, TriggerKind::PressDown, TriggerKind::PressUp);
}

void Trigger::OnPressTaken()
{
    _pressEnded = true;
    Tell(false, TriggerKind::Press);
}

void Trigger::OnSelect(bool selected)
{
    Tell(selected, TriggerKind::Select, TriggerKind::Selected, TriggerKind::Deselected);
}

void Trigger::OnToggled(Toggle& toggle)
{
    Tell(toggle.Value(), TriggerKind::Toggle, TriggerKind::ToggledOn, TriggerKind::ToggledOff);
}

// Hover hears both sides, the end as false. HoverOut hears only the end, but as true, since for it
// that is the event. A side left at None matches nothing, as that kind has returned before.
void Trigger::Tell(bool begins, TriggerKind either, TriggerKind begin, TriggerKind end)
{
    if (Kind == TriggerKind::None || !IsActiveAndEnabled())
        return;
    if (Kind == either)
        OnTriggered(begins);
    else if (Kind == (begins ? begin : end))
        OnTriggered(true);
}
