/*
 * Ties each kind of tween to the property it moves. The base turns a share into a value between
 * From and To and hands it to SetValue. Kinds that need a rect or widget set nothing without one,
 * and read a default instead.
 */
#include "engine/view/Tweens.h"

#include "engine/core/ComponentInfo.h"
#include "engine/core/SceneObject.h"
#include "engine/view/Widget.h"

// T must have both ends, as every ValueTween does.
template <class T> static void DescribeEnds(ComponentInfo& info)
{
    Tween::Describe(info);
    info.Field("from", &T::From);
    info.Field("to", &T::To);
}

void TweenPosition::Describe(ComponentInfo& info) { DescribeEnds<TweenPosition>(info); }
Vector3 TweenPosition::Value() const { return Object().LocalPosition(); }
void TweenPosition::SetValue(Vector3 value) { Object().SetLocalPosition(value); }

void TweenRotation::Describe(ComponentInfo& info)
{
    DescribeEnds<TweenRotation>(info);
    info.Field("countsDegrees", &TweenRotation::CountsDegrees);
}
Vector3 TweenRotation::Value() const { return Object().LocalEuler(); }
void TweenRotation::SetValue(Vector3 value) { Object().SetLocalEuler(value); }
// Both ends are set as plain degrees, so they come out exactly as given. Between them the short
// way is taken: from 0 to 270 about one axis, half the way is -45 degrees, but 135 when degrees
// are counted.
void TweenRotation::Apply(float share)
{
    if (CountsDegrees || share == 0 || share == 1)
        SetValue(Lerp(From, To, share));
    else
        Object().SetLocalRotation(Quaternion::Slerp(Quaternion::Euler(From), Quaternion::Euler(To), share));
}

void TweenScale::Describe(ComponentInfo& info) { DescribeEnds<TweenScale>(info); }
Vector3 TweenScale::Value() const { return Object().LocalScale(); }
void TweenScale::SetValue(Vector3 value) { Object().SetLocalScale(value); }

void TweenAlpha::Describe(ComponentInfo& info)
{
    DescribeEnds<TweenAlpha>(info);
    info.Field("steps", &TweenAlpha::_steps);
}
void TweenAlpha::Apply(float share)
{
    // The share has been through the curve already. With 4 steps, 0.3 becomes round(1.2) / 4,
    // which is 0.25. With 0 steps it stays smooth, and nothing is divided by 0.
    ValueTween::Apply(_steps > 0 ? std::round(share * float(_steps)) / float(_steps) : share);
}
float TweenAlpha::Value() const
{
    const Rect* rect = Rect::Of(Object());
    return rect ? rect->Alpha() : 1;
}
void TweenAlpha::SetValue(float value)
{
    if (Rect* rect = Rect::Of(Object()))
        rect->SetAlpha(value);
}

// Null also for a rect that is no widget: such an object can have its alpha moved, but not its
// colour.
static Widget* WidgetOf(const SceneObject& object) { return dynamic_cast<Widget*>(Rect::Of(object)); }

void TweenColour::Describe(ComponentInfo& info) { DescribeEnds<TweenColour>(info); }
Colour TweenColour::Value() const
{
    const Widget* widget = WidgetOf(Object());
    return widget ? widget->GetColour() : Colour();
}
void TweenColour::SetValue(Colour value)
{
    if (Widget* widget = WidgetOf(Object()))
        widget->SetColour(value);
}

void TweenWidth::Describe(ComponentInfo& info) { DescribeEnds<TweenWidth>(info); }
float TweenWidth::Value() const
{
    const Rect* rect = Rect::Of(Object());
    return rect ? float(rect->Width()) : 0;
}
void TweenWidth::SetValue(float value)
{
    // The fraction is cut off, not rounded: 99.9 sets 99, and Value then reads 99 back.
    if (Rect* rect = Rect::Of(Object()))
        rect->SetWidth(int(value));
}
