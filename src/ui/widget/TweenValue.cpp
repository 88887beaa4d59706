#include "ui/widget/TweenValue.h"

#include "engine/core/ComponentInfo.h"

void TweenValue::Describe(ComponentInfo& info)
{
    Tween::Describe(info);
    info.Field("from", &TweenValue::From);
    info.Field("to", &TweenValue::To);
}

TweenValue& TweenValue::Begin(SceneObject& object, float duration, float value)
{
    TweenValue& tween = object.GetOrAddComponent<TweenValue>();
    tween.From = tween.Value();
    tween.To = value;
    return Tween::Begin<TweenValue>(object, duration);
}
