#pragma once
#include "engine/core/Callbacks.h"
#include "engine/core/SceneObject.h"
#include "engine/view/Trigger.h"
#include "engine/view/Tween.h"

// Plays all tweens of one group on an object, by code or when a player touches its own object.
class TweenTrigger : public Trigger {
public:
    static void Describe(ComponentInfo& info);

    Ref<SceneObject> Target; // without one, its own object
    bool WithChildren = false; // the tweens below the target, too
    int Group = 0;
    bool Forward = true; // when an event that has a begin and an end has ended, it plays the other way
    bool ActivatesTarget = false;
    bool RewindsFirst = false;
    CallbackList OnFinished; // the last tween has ended, in either direction; without any, in the next frame

    void Play() { Play(Forward); }
    void Play(bool forward);
    void PlayForward() { Play(true); }
    void PlayReverse() { Play(false); }
    // Those of the last play.
    std::vector<Tween*> Tweens() const;

private:
    void OnTriggered(bool begins) override { Play(begins == Forward); }
    void OnAnimate() override;

    std::vector<Ref<Tween>> _tweens;
    uint32_t _playFrame = 0;
    bool _playing = false;
};
