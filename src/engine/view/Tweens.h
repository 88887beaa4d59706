#pragma once
#include "engine/view/Tween.h"

// The kinds of tween that move what every object or widget has.

// Between two values. The present one can be read and set.
template <class T> class ValueTween : public Tween {
public:
    T From {}, To {};
    virtual T Value() const = 0;
    virtual void SetValue(T value) = 0;

protected:
    void Apply(float share) override { SetValue(Lerp(From, To, share)); }
};

// The local position.
class TweenPosition : public ValueTween<Vector3> {
public:
    static void Describe(ComponentInfo& info);
    Vector3 Value() const override;
    void SetValue(Vector3 value) override;
};

// The local rotation, in degrees about x, y and z. It takes the short way.
class TweenRotation : public ValueTween<Vector3> {
public:
    static void Describe(ComponentInfo& info);
    bool CountsDegrees = false; // turns by as many degrees as lie between from and to: 0 to 360 is a full turn
    Vector3 Value() const override;
    void SetValue(Vector3 value) override;

protected:
    void Apply(float share) override;
};

// The local scale.
class TweenScale : public ValueTween<Vector3> {
public:
    static void Describe(ComponentInfo& info);
    TweenScale() { From = To = Vector3::One(); }
    Vector3 Value() const override;
    void SetValue(Vector3 value) override;
};

// The alpha of the widget or panel on its object.
class TweenAlpha : public ValueTween<float> {
public:
    static void Describe(ComponentInfo& info);
    TweenAlpha() { From = To = 1; }
    float Value() const override;
    void SetValue(float value) override;

protected:
    void Apply(float share) override;

private:
    int _steps = 0; // that a long breath takes: finer ones can't be seen, but each draws a part of the screen anew
};

// The colour of the widget on its object.
class TweenColour : public ValueTween<Colour> {
public:
    static void Describe(ComponentInfo& info);
    Colour Value() const override;
    void SetValue(Colour value) override;
};

// The width of the widget on its object, in whole units.
class TweenWidth : public ValueTween<float> {
public:
    static void Describe(ComponentInfo& info);
    TweenWidth() { From = To = 100; }
    float Value() const override;
    void SetValue(float value) override;
};
