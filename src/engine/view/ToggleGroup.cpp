/*
 * Keeps its toggles exclusive and enabled as one. The members are looked up anew at each call, so
 * one added below later counts from then on.
 */
#include "engine/view/ToggleGroup.h"

#include "engine/core/ComponentInfo.h"
#include "engine/view/Toggle.h"

void ToggleGroup::Describe(ComponentInfo& info) { info.Field("canBeNone", &ToggleGroup::_canBeNone); }

std::vector<Toggle*> ToggleGroup::Members() const
{
    std::vector<Toggle*> members = Object().GetComponentsBelow<Toggle>(true);
    // One below may answer to another group or to none.
    std::erase_if(members, [this](const Toggle* toggle) { return toggle->Group() != this; });
    return members;
}

void ToggleGroup::OnCreated()
{
    if (!IsEnabled())
        SetEnabled(false);
}

void ToggleGroup::SetEnabled(bool enabled)
{
    Component::SetEnabled(enabled);
    for (Toggle* toggle : Members())
        toggle->SetEnabled(enabled);
}

// Told apart by address: the chosen one keeps its value, whatever that is.
void ToggleGroup::SwitchOthersOff(const Toggle& chosen) const
{
    for (Toggle* other : Members()) {
        if (other != &chosen)
            other->SetValue(false);
    }
}
