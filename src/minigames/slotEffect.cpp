/*
 * Runs the bulbs as a chain of tweens: Light starts one, and its end calls finishTween, which
 * moves on to the next. Bulbs already passed stay lit until the round is full. A win stops the
 * chain, but _current keeps its place.
 */
#include "minigames/slotEffect.h"

#include "engine/core/ComponentInfo.h"
#include "engine/core/SceneObject.h"
#include "engine/view/Tweens.h"

static void PutOut(TweenAlpha& light)
{
    light.Rewind();
    light.SetEnabled(false);
}

void slotEffect::Describe(ComponentInfo& info) { info.Handler("finishTween", &slotEffect::finishTween); }

void slotEffect::OnCreated()
{
    Component::OnCreated();
    // Each child counts as a bulb, so they must be named light (0), light (1) and so on without a
    // gap.
    for (size_t i = 0; i < Object().Children().size(); ++i) {
        _lights.push_back(FindPart<TweenAlpha>("light (" + std::to_string(i) + ")"));
        PutOut(*_lights.back());
    }
    _all = Object().GetComponent<TweenAlpha>();
    _all->SetEnabled(false);
}

void slotEffect::Light()
{
    TweenAlpha& light = *_lights.at(_current);
    light.Duration = effectSpeed;
    light.Rewind();
    light.PlayForward();
}

void slotEffect::OnNormalEffect()
{
    for (size_t i = _current + 1; i < _lights.size(); ++i)
        PutOut(*_lights[i]);
    Light();
}

void slotEffect::finishTween()
{
    // Of ten bulbs, the end of number 9 puts all out and starts again at 0.
    if (++_current == _lights.size()) {
        _current = 0;
        for (const auto& light : _lights)
            PutOut(*light);
    }
    Light();
}

void slotEffect::OnWinEffect()
{
    for (const auto& light : _lights) {
        light->SetValue(1);
        light->SetEnabled(false);
    }
    _all->Rewind();
    _all->PlayForward();
}

void slotEffect::OFFWinEffect()
{
    _all->SetValue(1);
    _all->SetEnabled(false);
    OnNormalEffect();
}
