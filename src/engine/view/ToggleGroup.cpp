#include "engine/view/ToggleGroup.h"

#include "engine/core/ComponentInfo.h"
#include "engine/view/Toggle.h"

void ToggleGroup::Describe(ComponentInfo& info) { info.Field("canBeNone", &ToggleGroup::_canBeNone); }

void ToggleGroup::SwitchOthersOff(const Toggle& chosen) const
{
    for (Toggle* other : Object().GetComponentsBelow<Toggle>(true)) {
        if (other != &chosen && other->Group() == this)
            other->SetValue(false);
    }
}
