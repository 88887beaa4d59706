#include "ui/widget/UIPlayShakePos.h"

#include "engine/core/Clock.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Input.h"

void UIPlayShakePos::Describe(ComponentInfo& info)
{
    Trigger::Describe(info);
    info.Field("target", &UIPlayShakePos::target);
    info.Field("curve", &UIPlayShakePos::_curve);
    info.Field("duration", &UIPlayShakePos::_duration);
    info.Field("delay", &UIPlayShakePos::_delay);
    info.Field("ignoresTimeScale", &UIPlayShakePos::_ignoreTimeScale);
    info.Field("shakeWidth", &UIPlayShakePos::_shakeWidth);
    info.Field("onFinished", &UIPlayShakePos::onFinished);
    info.Handler("Play", &UIPlayShakePos::Play);
}

void UIPlayShakePos::SetInitPos() { initPos = target->LocalPosition(); }
void UIPlayShakePos::UpdatePos(Vector3 value) { target->SetLocalPosition(value); }

// The finger may have come while it was disabled.
void UIPlayShakePos::OnEnabled()
{
    Trigger::OnEnabled();
    if (!_startedGo)
        return;
    const Input& input = Input::Get();
    const bool isOver = input.ObjectUnder() == &Object();
    const bool isPressed = input.IsHeld() && input.PressedObject() == &Object();
    if (Kind == TriggerKind::Hover || Kind == (isOver ? TriggerKind::HoverIn : TriggerKind::HoverOut)
        || (isPressed && (Kind == TriggerKind::Press || Kind == TriggerKind::PressDown)))
        Play();
}

void UIPlayShakePos::Play()
{
    if (!target)
        target = &Object();
    if (_activated)
        UpdatePos(initPos);
    _activated = true;
    _playTime.reset();
    _x = { 0, _shakeWidth.X >= 0 };
    _y = { 0, _shakeWidth.Y >= 0 };
    SetInitPos();
}

void UIPlayShakePos::OnAnimate()
{
    if (!_activated || _duration == 0 || !target)
        return;
    const double now = _ignoreTimeScale ? Clock::UnscaledTime() : Clock::GameTime();
    if (!_playTime)
        _playTime = now + _delay;
    if (now < *_playTime)
        return;
    const float share = float(now - *_playTime) / _duration;
    if (share > 1) {
        _activated = false;
        UpdatePos(initPos);
        onFinished.Run();
        return;
    }
    const float speed = _curve.At(share);
    _x.Step(std::abs(_shakeWidth.X) * (1 - share), speed);
    _y.Step(std::abs(_shakeWidth.Y) * (1 - share), speed);
    UpdatePos(initPos + Vector3(_x.Delta, _y.Delta));
}

// Beyond half the width it turns round. On the upper side it is thrown back as well.
void UIPlayShakePos::Axis::Step(float width, float speed)
{
    const float half = width / 2;
    if (half <= 0) {
        Delta = 0;
        return;
    }
    if (MovesUp && Delta > half) {
        MovesUp = false;
        Delta = half - std::fmod(Delta, half);
    } else if (!MovesUp && Delta < -half) {
        MovesUp = true;
        Delta = std::fmod(Delta, half) - half;
    }
    Delta += (MovesUp ? speed : -speed) * width;
}
