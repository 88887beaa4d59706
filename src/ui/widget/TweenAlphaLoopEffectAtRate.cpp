#include "ui/widget/TweenAlphaLoopEffectAtRate.h"

#include "engine/basics/Random.h"
#include "engine/core/Clock.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Tweens.h"

static Random s_random;

void TweenAlphaLoopEffectAtRate::Describe(ComponentInfo& info)
{
    info.Field("appearPercentRange", &TweenAlphaLoopEffectAtRate::appearPercentRange);
    info.Field("checkIntervalRange", &TweenAlphaLoopEffectAtRate::checkIntervalRange);
}

static float Draw(Vector2 range) { return s_random.Range(range.X, range.Y); }

void TweenAlphaLoopEffectAtRate::OnCreated()
{
    _effect = Object().GetComponent<TweenAlpha>();
    if (_effect) {
        _effect->Rewind();
        _effect->SetEnabled(false);
    }
    _appearPercent = int(Draw(appearPercentRange));
    _checkInterval = Draw(checkIntervalRange);
}

void TweenAlphaLoopEffectAtRate::OnFrame()
{
    _lastAccInterval += Clock::GameDelta();
    if (_lastAccInterval <= _checkInterval)
        return;
    if (_effect && !_effect->IsEnabled() && s_random.Range(0, 100) < _appearPercent) {
        _effect->Rewind();
        _effect->PlayForward();
    }
    _checkInterval = Draw(checkIntervalRange);
    _lastAccInterval = 0;
}
