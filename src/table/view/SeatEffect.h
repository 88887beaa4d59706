#pragma once
#include <vector>

#include "engine/core/Component.h"

class Particles;
class TimerEvent;
class Tween;
class UISpriteAnimation;

// Something that plays once over a seat: a turn begins, an amount is won, a level reached. Its object file sets the
// course: timed events start tweens and particles.
class SeatEffect : public Component {
public:
    static void Describe(ComponentInfo& info);

    void Play();
    void PlayParticle(); // for a timed event
    void Stop();

private:
    void OnCreated() override;
    void Collect();
    void Rewind();

    std::vector<Ref<TimerEvent>> _timerEvents;
    std::vector<Ref<Tween>> _tweeners;
    std::vector<Ref<Particles>> _particleSystems;
    std::vector<Ref<UISpriteAnimation>> _spriteAnims;
    bool _inited = false;
};

// Their names in object files.
class BeginBettingEffect : public SeatEffect { };
class WinEffect : public SeatEffect { };
class LevelUpEffect : public SeatEffect { };
