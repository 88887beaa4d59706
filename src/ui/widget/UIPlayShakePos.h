#pragma once
#include <optional>

#include "engine/core/SceneObject.h"
#include "engine/view/Trigger.h"

// Shakes an object's place when something happens to its own object, or when it is told to. The shake grows weaker
// until its end; then the object stands exactly where it was.
class UIPlayShakePos : public Trigger {
public:
    static void Describe(ComponentInfo& info);

    Ref<SceneObject> target; // without one, its own object
    CallbackList onFinished;

    void Play();
    bool ignoreTimeScale() const { return _ignoreTimeScale; }
    float delay() const { return _delay; }

protected:
    virtual void SetInitPos();
    virtual void UpdatePos(Vector3 value);

    void OnStarted() override { _startedGo = true; }
    void OnEnabled() override;

    Vector3 initPos; // at rest

private:
    struct Axis {
        float Delta = 0; // from rest
        bool MovesUp = true;
        void Step(float width, float speed);
    };
    void OnTriggered(bool) override { Play(); }
    void OnAnimate() override;

    Curve _curve = Curve::Linear(); // the size of each frame's step, by the share of the time
    float _duration = 0; // seconds; 0: it doesn't shake
    float _delay = 0;
    bool _ignoreTimeScale = false;
    Vector2 _shakeWidth { 2, 2 }; // at the start; a negative side is the first one

    bool _startedGo = false;
    bool _activated = false;
    Axis _x, _y;
    std::optional<double> _playTime; // when it begins
};
