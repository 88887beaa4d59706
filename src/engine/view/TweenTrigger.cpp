/*
 * Starts a group of tweens together and reports once when they are through. Play gathers them in
 * _tweens, and OnAnimate looks at them from the next frame on until none of them runs.
 */
#include "engine/view/TweenTrigger.h"

#include "engine/core/App.h"
#include "engine/core/ComponentInfo.h"

void TweenTrigger::Describe(ComponentInfo& info)
{
    Trigger::Describe(info);
    info.Field("target", &TweenTrigger::Target);
    info.Field("withChildren", &TweenTrigger::WithChildren);
    info.Field("group", &TweenTrigger::Group);
    info.Field("forward", &TweenTrigger::Forward);
    info.Field("activatesTarget", &TweenTrigger::ActivatesTarget);
    info.Field("rewindsFirst", &TweenTrigger::RewindsFirst);
    info.Field("onFinished", &TweenTrigger::OnFinished);
    info.Handler("PlayForward", &TweenTrigger::PlayForward);
    info.Handler("PlayReverse", &TweenTrigger::PlayReverse);
}

void TweenTrigger::Play(bool forward)
{
    SceneObject& target = Target ? *Target : Object();
    // Before the tweens are played, as they run only on an active object.
    if (ActivatesTarget)
        target.SetActive(true);
    // A new play forgets the last one: tweens that still run from it go on, but aren't waited for
    // unless they are found again.
    _tweens.clear();
    for (Tween* tween : WithChildren ? target.GetComponentsBelow<Tween>(true) : target.GetComponents<Tween>()) {
        if (tween->Group != Group)
            continue;
        _tweens.push_back(tween);
        // Played backward, the start of the way is the end of the tween.
        if (RewindsFirst)
            forward ? tween->Rewind() : tween->SetToEnd();
        tween->Play(forward);
    }
    _playing = true;
    _playFrame = App::Get().FrameNumber();
}

std::vector<Tween*> TweenTrigger::Tweens() const
{
    std::vector<Tween*> tweens;
    for (const Ref<Tween>& tween : _tweens) {
        if (tween)
            tweens.push_back(tween.Get());
    }
    return tweens;
}

void TweenTrigger::OnAnimate()
{
    // Waiting a frame keeps OnFinished from running inside Play, even when no tween was found.
    if (!_playing || _playFrame == App::Get().FrameNumber())
        return;
    // What was halted or hidden, or never ends, is not waited for.
    const auto runs = [](const Ref<Tween>& tween) {
        return tween && tween->Style == TweenStyle::Once && tween->IsActiveAndEnabled();
    };
    if (std::any_of(_tweens.begin(), _tweens.end(), runs))
        return;
    // Cleared before the callbacks, so that one of them can play again without its new play being
    // wiped out.
    _playing = false;
    OnFinished.Run();
}
