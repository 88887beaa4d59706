/*
 * Steps through a cycle, frame by frame: wait out the delay, pulse, wait until both tweens have
 * reported their end, wait out the interval, pulse again.
 */
#include "ui/screen/LogoEffect.h"

#include "engine/core/Clock.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Tweens.h"

void LogoEffect::Describe(ComponentInfo& info)
{
    info.Field("interval", &LogoEffect::interval);
    info.Field("delay", &LogoEffect::delay);
}

void LogoEffect::OnCreated()
{
    _scaleEffect = Object().GetComponent<TweenScale>();
    _alphaEffect = Object().GetComponent<TweenAlpha>();
    // Held still, or they could play before the delay is over.
    _scaleEffect->SetEnabled(false);
    _alphaEffect->SetEnabled(false);
    _scaleEffect->OnFinished.Add(Callback(this, [this] { _doneScaleEffect = true; }));
    _alphaEffect->OnFinished.Add(Callback(this, [this] { _doneAlphaEffect = true; }));
}

void LogoEffect::OnStarted() { _lastTime = Clock::GameTime(); }

void LogoEffect::OnFrame()
{
    const double now = Clock::GameTime();
    if (!_isStarted) {
        if (now < _lastTime + delay)
            return;
        _lastTime = now;
        _isStarted = true;
        Pulse();
    } else if (_checkNextStart) {
        if (now > _lastTime + interval)
            Pulse();
    } else if (_doneScaleEffect && _doneAlphaEffect) {
        // With tweens of 0.3 and 0.5 seconds and an interval of 1, the next pulse begins about 1.5
        // seconds after this one did.
        _checkNextStart = true;
        _lastTime = now;
    }
}

void LogoEffect::Pulse()
{
    // Cleared before playing, so that the ends of this pulse are the ones counted.
    _checkNextStart = _doneScaleEffect = _doneAlphaEffect = false;
    _scaleEffect->Rewind();
    _scaleEffect->PlayForward();
    _alphaEffect->Rewind();
    _alphaEffect->PlayForward();
}
