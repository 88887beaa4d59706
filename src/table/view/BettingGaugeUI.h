#pragma once
#include "engine/core/Component.h"
#include "engine/core/Maths.h"

class Sprite;
class TimerOld;

// Empties over a turn, from green through yellow to red.
class BettingGaugeUI : public Component {
public:
    void Init();
    void StartGauge(float startSec, float totalWaitSec); // startSec are gone already
    void StopGauge();
    static Colour GetCurrentColor(float rate); // 0 at the start of the turn, 1 at its end

private:
    void OnFrame() override;

    Ref<TimerOld> _timer;
    Ref<Sprite> _gaugeSprite;
};
