/*
 * Turns a touch into a share of an inset span and hands it to SetValue, while ShowValue goes the
 * other way and puts the thumb where the value says. A press decides whether the slider is held
 * and how far the finger is from the thumb's middle, and drags keep that distance.
 */
#include "engine/view/Slider.h"

#include "engine/core/ComponentInfo.h"
#include "engine/view/Camera.h"
#include "engine/view/Input.h"
#include "engine/view/Widget.h"

void Slider::Describe(ComponentInfo& info)
{
    ProgressBar::Describe(info);
    info.Field("thumb", &Slider::_thumb);
    info.Field("inset", &Slider::_inset);
}

Rectangle Slider::Way() const
{
    const Rect* rect = Rect::Of(Object());
    Rectangle way = rect ? rect->LocalArea() : Rectangle();
    way.X += _inset;
    // At least 1, because ShareUnderFinger and OnPress divide by it.
    way.Width = std::max(way.Width - 2 * _inset, 1.0f);
    return way;
}

void Slider::ShowValue()
{
    ProgressBar::ShowValue();
    if (!_thumb)
        return;
    const Rectangle way = Way();
    SceneObject& thumb = _thumb->Object();
    const Vector3 place = thumb.LocalPosition();
    thumb.SetLocalPosition({ way.X + way.Width * Value(), place.Y, place.Z });
}

float Slider::ShareUnderFinger() const
{
    const Camera* camera = Camera::ForLayer(Object().Layer());
    if (!camera)
        return Value();
    const Rectangle way = Way();
    return (Object().ToLocal(camera->ToWorld(Input::Get().Position())).X - way.X) / way.Width;
}

void Slider::OnPress(bool pressed)
{
    _held = pressed && IsEnabled();
    if (!_held)
        return;
    // A thumb that is taken off its middle doesn't jump.
    const float away = Value() - ShareUnderFinger();
    const float reach = _thumb ? float(_thumb->Width()) / 2 / Way().Width : 0;
    // Value 0.5, finger at 0.48 and reach 0.05 give a grip of 0.02, so nothing moves yet.
    _grip = std::abs(away) <= reach ? away : 0;
    OnDrag({});
}

void Slider::OnDrag(Vector2)
{
    if (_held && IsEnabled())
        SetValue(ShareUnderFinger() + _grip);
}
