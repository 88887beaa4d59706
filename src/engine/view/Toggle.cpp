/*
 * Keeps an on or off value and shows it through objects and the label's colour. Clicks and code
 * both go through SetValue, which shows the new value, lets the group switch the others off, and
 * only then raises Changed. Being enabled is part of what is shown, so SetEnabled refreshes it,
 * too.
 */
#include "engine/view/Toggle.h"

#include "engine/core/ComponentInfo.h"
#include "engine/view/ToggleGroup.h"
#include "engine/view/Widget.h"

void Toggle::Describe(ComponentInfo& info)
{
    info.Field("value", &Toggle::_value);
    info.Field("on", &Toggle::_on);
    info.Field("off", &Toggle::_off);
    info.Field("disabled", &Toggle::_disabled);
    info.Field("label", &Toggle::_label);
    info.Field("onColour", &Toggle::_onColour);
    info.Field("offColour", &Toggle::_offColour);
    info.Field("disabledColour", &Toggle::_disabledColour);
    info.Field("onChange", &Toggle::Changed);
    info.Handler("SetValue", &Toggle::SetValue);
}

ToggleGroup* Toggle::Group() const { return Object().GetComponentAbove<ToggleGroup>(); }

void Toggle::SetValue(bool value)
{
    if (value == _value)
        return;
    _value = value;
    ShowValue();
    // If a handler sets this toggle back meanwhile, the count goes from 1 to 2 and that inner call
    // raises Changed; the outer one still holds 1 and stays silent.
    const int change = ++_changes;
    if (const ToggleGroup* group = value ? Group() : nullptr)
        group->SwitchOthersOff(*this);
    // The others' handlers may have changed this one, which told of itself then.
    if (change == _changes)
        Changed(*this);
}

void Toggle::SetEnabled(bool enabled)
{
    Component::SetEnabled(enabled);
    ShowValue();
}

void Toggle::OnBeforeClick()
{
    const ToggleGroup* group = Group();
    // In a group that can't be without a choice, a click doesn't switch off the one that is on.
    // SetValue itself doesn't check this.
    if (IsEnabled() && !(_value && group && !group->CanBeNone()))
        SetValue(!_value);
}

void Toggle::ShowValue()
{
    if (_on)
        _on->SetActive(IsEnabled() && _value);
    if (_off)
        _off->SetActive(IsEnabled() && !_value);
    if (_disabled)
        _disabled->SetActive(!IsEnabled());
    if (_label)
        _label->SetColour(!IsEnabled() ? _disabledColour : _value ? _onColour : _offColour);
}
