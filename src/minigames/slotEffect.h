#pragma once
#include <vector>

#include "engine/core/Component.h"

class TweenAlpha;

// The slot machine's bulbs. They light up one after the other round the machine, or all together for a win.
class slotEffect : public Component {
public:
    static void Describe(ComponentInfo& info);

    float effectSpeed = 0.35f; // seconds a bulb, from the next one on
    void OnNormalEffect(); // goes on where it was
    void OnWinEffect();
    void OFFWinEffect();
    void finishTween(); // a bulb's

private:
    void OnCreated() override;
    void Light();

    std::vector<Ref<TweenAlpha>> _lights;
    Ref<TweenAlpha> _all;
    size_t _current = 0;
};
