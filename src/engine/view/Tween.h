#pragma once
#include "engine/core/Animated.h"
#include "engine/core/Callbacks.h"
#include "engine/core/SceneObject.h"

enum class TweenStyle { Once, Loop, PingPong };

// Moves something of its object along a curve from a start to an end, or back. Kinds derive from it.
//
// It runs while it is enabled and its object is active; disabling halts it where it is. A one-time play ends in this
// order: exact end value, disabled, callbacks. So a callback may play it again.
class Tween : public Animated {
public:
    static void Describe(ComponentInfo& info);

    // All of it may change at any time.
    float Duration = 1; // seconds; the factor stays
    float Delay = 0; // counts after each rewind and each start from rest
    Curve Shape;
    TweenStyle Style = TweenStyle::Once;
    int Group = 0; // tells several of one kind on an object apart
    bool IgnoresTimeScale = false;
    CallbackList OnFinished; // at both ends; IsForward tells which. Never with Loop and PingPong

    // Go on from the present factor.
    void PlayForward() { Play(true); }
    void PlayReverse() { Play(false); }
    void Play(bool forward);
    // The same for a routine, which waits until the tween has come there, or was halted.
    Routine PlayToEnd(bool forward);

    // To the start or the end at once, without callbacks. An enabled one goes on from there.
    void Rewind() { Place(0); }
    void SetToEnd() { Place(1); }
    // Ends a one-time play now, callbacks included, also during the delay.
    void Complete();

    float Factor() const { return _factor; } // 0 at the start, 1 at the end
    bool IsForward() const { return _forward; }
    bool HasStarted() const { return _started; } // since the last rewind or rest, its delay over

    // Finds or adds a tween of this kind and plays it from its start; until the next frame its value stays, so that it
    // can be taken as the start. A duration of 0 or less shows the end at once.
    template <class T> static T& Begin(SceneObject& object, float duration);

protected:
    // Shows the value at a share of the way; curves may reach beyond 0 and 1.
    virtual void Apply(float share) = 0;

    void OnEnabled() override;
    void OnAnimate() override;
    void OnAppearing() override { Show(); }

private:
    void Begin(float duration);
    void Place(float factor);
    void Rest();
    void Show() { Apply(Shape.At(_factor)); }
    void MoveOn(float seconds);

    float _factor = 0;
    float _waited = 0; // of the delay
    uint32_t _restFrame = 0; // no time has passed since then in this frame
    bool _forward = true;
    bool _started = false;
};

template <class T> T& Tween::Begin(SceneObject& object, float duration)
{
    T& tween = object.GetOrAddComponent<T>();
    static_cast<Tween&>(tween).Begin(duration);
    return tween;
}
