#pragma once
#include "engine/core/Component.h"

class TweenAlpha;
class TweenScale;

// Plays the scale and the alpha tween of its object together, again and again.
class LogoEffect : public Component {
public:
    static void Describe(ComponentInfo& info);

    float interval = 1; // seconds from the end of one pulse to the next
    float delay = 0; // seconds before the first

private:
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;
    void Pulse();

    Ref<TweenScale> _scaleEffect;
    Ref<TweenAlpha> _alphaEffect;
    bool _doneScaleEffect = false, _doneAlphaEffect = false;
    bool _checkNextStart = false; // both are done
    bool _isStarted = false;
    double _lastTime = 0; // game time from which the present wait counts
};
