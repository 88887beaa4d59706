#pragma once
#include "engine/view/Tweens.h"

// A plain number on its way, for whoever looks at it.
class TweenValue : public ValueTween<float> {
public:
    static void Describe(ComponentInfo& info);
    TweenValue() { From = To = 1; }

    float Value() const override { return _value; }
    void SetValue(float value) override { _value = value; }

    // From the present value of the object's number to another one.
    static TweenValue& Begin(SceneObject& object, float duration, float value);

protected:
    void Apply(float share) override { ValueTween::Apply(std::clamp(share, 0.0f, 1.0f)); }

private:
    float _value = 0;
};
