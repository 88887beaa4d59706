/*
 * Turns presses, hovering and being enabled into one of four looks, and tells handlers of presses
 * and clicks. The touch methods note what happened in flags, and ShowState picks the look from
 * them. SetLook then changes the sprite, the face's place and the colours, comparing with the look
 * before so that nothing is applied twice.
 */
#include "engine/view/Button.h"

#include "engine/core/ComponentInfo.h"
#include "engine/view/Sprite.h"

void Button::Describe(ComponentInfo& info)
{
    info.Field("target", &Button::_target);
    info.Field("normal", &Button::_normal);
    info.Field("hover", &Button::_hover);
    info.Field("pressed", &Button::_pressed);
    info.Field("disabled", &Button::_disabled);
    info.Field("label", &Button::_label);
    info.Field("icon", &Button::_icon);
    info.Field("face", &Button::_face);
    info.Field("sinks", &Button::_sinks);
    info.Field("disabledTint", &Button::_disabledTint);
    info.Field("disabledText", &Button::_disabledText);
    info.Field("onClick", &Button::Clicked);
    info.Field("onPress", &Button::Pressed);
    info.Field("onRelease", &Button::Released);
    info.Handler("SetEnabled", &Button::SetEnabled);
}

void Button::SetEnabled(bool enabled)
{
    Component::SetEnabled(enabled);
    ShowState();
}

void Button::AddClick(Delegate<SceneObject&> handler)
{
    if (!Clicked.Has(handler))
        Clicked.Add(std::move(handler));
}

void Button::OnPress(bool pressed)
{
    // A press needs the enabled button, a release only a press that counted. So a button disabled
    // while held still sends Released.
    if (pressed ? !IsEnabled() : !_held)
        return;
    _held = pressed;
    _taken = false;
    ShowState();
    (pressed ? Pressed : Released)(Object());
}

void Button::OnPressTaken()
{
    _taken = true;
    ShowState();
}

void Button::OnClick()
{
    if (IsEnabled())
        Clicked(Object());
}

void Button::OnHover(bool over)
{
    _hovered = over;
    ShowState();
}

void Button::ShowState()
{
    const bool isPressed = _held && !_taken;
    // Disabled goes before pressed, pressed before hover. A press that was taken no longer shows,
    // but _held stays set for its release.
    SetLook(!IsEnabled() ? Look::Disabled : isPressed ? Look::Pressed : _hovered ? Look::Hover : Look::Normal);
}

std::string& Button::SpriteOf(Look look)
{
    switch (look) {
    case Look::Hover:
        return _hover;
    case Look::Pressed:
        return _pressed;
    case Look::Disabled:
        return _disabled;
    case Look::Normal:
        break;
    }
    return _normal;
}

void Button::SetSprite(Look look, std::string name)
{
    SpriteOf(look) = std::move(name);
    // The look stays the same, so only the sprite is refreshed; face and colours are left alone.
    SetLook(_look);
}

void Button::SetLook(Look look)
{
    if (!_target)
        _target = Object().GetComponent<Sprite>();
    const bool wasDisabled = _look == Look::Disabled, isDisabled = look == Look::Disabled;
    // Only the step into or out of Pressed moves the face: with _sinks at 4, a height of 10
    // becomes 6 and then 10 again.
    if (_face && (_look == Look::Pressed) != (look == Look::Pressed))
        _face->SetLocalPosition(_face->LocalPosition() + Vector3 { 0, look == Look::Pressed ? -_sinks : _sinks });
    _look = look;
    if (_target) {
        // Has to be read before the target's sprite is first replaced, for it stands in for looks
        // without a name.
        if (_normal.empty())
            _normal = _target->SpriteName();
        const std::string& name = SpriteOf(look);
        _target->SetSprite(name.empty() ? _normal : name);
    }
    // Going on would, at a second Disabled, keep the disabled colours as those of the enabled
    // button.
    if (isDisabled == wasDisabled)
        return;
    if (_target) {
        if (isDisabled)
            _tint = _target->GetColour();
        _target->SetColour(isDisabled ? _tint * _disabledTint : _tint);
    }
    if (_disabledText.A <= 0)
        return;
    const auto colour = [this, isDisabled](const Ref<Widget>& part, Colour& enabled) {
        if (!part)
            return;
        if (isDisabled)
            enabled = part->GetColour();
        part->SetColour(isDisabled ? _disabledText : enabled);
    };
    colour(_label, _text);
    colour(_icon, _iconColour);
}
