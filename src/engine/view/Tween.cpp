/*
 * Moves a factor between 0 and 1 with time and shows it through the curve. From rest, OnAnimate
 * first uses up the delay; then MoveOn takes each step, by the style. Rest starts the delay again
 * but leaves the factor alone.
 */
#include "engine/view/Tween.h"

#include "engine/core/App.h"
#include "engine/core/ComponentInfo.h"

// Closer to an end than this is there: many small steps add up to a little less than their sum.
static constexpr float kNear = 1e-4f;

void Tween::Describe(ComponentInfo& info)
{
    info.Field("duration", &Tween::Duration);
    info.Field("delay", &Tween::Delay);
    info.Field("curve", &Tween::Shape);
    info.Field("style", &Tween::Style);
    info.Field("group", &Tween::Group);
    info.Field("ignoresTimeScale", &Tween::IgnoresTimeScale);
    info.Field("onFinished", &Tween::OnFinished);
    info.Handler("PlayForward", &Tween::PlayForward);
    info.Handler("PlayReverse", &Tween::PlayReverse);
    info.Handler("Rewind", &Tween::Rewind);
}

void Tween::Rest()
{
    _started = false;
    _waited = 0;
    _restFrame = App::Get().FrameNumber();
}

void Tween::OnEnabled()
{
    Animated::OnEnabled();
    Rest();
}

void Tween::Play(bool forward)
{
    _forward = forward;
    SetEnabled(true);
}

Routine Tween::PlayToEnd(bool forward)
{
    Play(forward);
    // A loop doesn't end by itself, so this waits until something disables it.
    while (IsEnabled())
        co_await NextFrame();
}

void Tween::Begin(float duration)
{
    Duration = duration;
    _factor = 0;
    // Needed for a tween that is enabled already and is begun again.
    Rest();
    PlayForward();
    // Ends without MoveOn, so OnFinished doesn't run.
    if (duration <= 0) {
        SetToEnd();
        SetEnabled(false);
    }
}

void Tween::Place(float factor)
{
    _factor = factor;
    Rest();
    Show();
}

void Tween::Complete()
{
    if (Style != TweenStyle::Once || !IsEnabled())
        return;
    _factor = _forward ? 1 : 0;
    // Skips what is left of the delay. The factor is at its end already, so a step of no length
    // goes through the usual ending.
    _started = true;
    MoveOn(0);
}

void Tween::OnAnimate()
{
    float step = Delta(IgnoresTimeScale, _restFrame);
    if (!_started) {
        _waited += step;
        if (_waited < Delay - kNear) {
            Show();
            return;
        }
        // Loading what is to be shown often takes long in the frame before: that is no part of the motion.
        step = std::clamp(_waited - Delay, 0.0f, float(App::kFrame));
        _started = true;
    }
    MoveOn(step);
}

void Tween::MoveOn(float seconds)
{
    const float way = Duration > 0 ? seconds / Duration : 1;
    if (Style == TweenStyle::Once) {
        _factor += _forward ? way : -way;
        const bool atEnd = _forward ? _factor >= 1 - kNear : _factor <= kNear;
        if (atEnd)
            _factor = _forward ? 1 : 0;
        Show();
        if (atEnd) {
            SetEnabled(false);
            OnFinished.Run();
        }
        return;
    }
    if (Style == TweenStyle::Loop) {
        _factor += _forward ? way : -way;
        // Wraps to the other end in both directions: 1.2 becomes 0.2, and -0.1 becomes 0.9.
        _factor -= std::floor(_factor);
    } else {
        // There and back is laid out as one way from 0 to 2, the second half being the way back.
        // Going back at 0.3 is 1.7; a step of 0.5 makes 2.2, which wraps to 0.2, going forward
        // again.
        const float there = std::fmod((_forward ? _factor : 2 - _factor) + way, 2.0f);
        _forward = there < 1;
        _factor = _forward ? there : 2 - there;
    }
    Show();
}
