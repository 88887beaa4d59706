#pragma once
#include "engine/core/Component.h"
#include "engine/core/Maths.h"

class TweenAlpha;

// Plays the alpha tween on its object now and then, by chance.
class TweenAlphaLoopEffectAtRate : public Component {
public:
    static void Describe(ComponentInfo& info);

private:
    void OnCreated() override;
    void OnFrame() override;

    // Lowest and highest; one is drawn out of each.
    Vector2 appearPercentRange; // how often a check plays it; for the whole life
    Vector2 checkIntervalRange; // seconds; anew after each check

    Ref<TweenAlpha> _effect;
    int _appearPercent = 0;
    float _checkInterval = 0;
    float _lastAccInterval = 0; // since the last check
};
