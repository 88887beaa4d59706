/*
 * Plays an effect made of timers, tweens, particles and sprite animations from its start, and
 * hides it again. Play and Stop both go through Rewind, which gathers the parts at first use and
 * puts them back to the beginning. Play itself starts only the sprite animations.
 */
#include "table/view/SeatEffect.h"

#include "base/time/TimerEvent.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Particles.h"
#include "engine/view/Tween.h"
#include "ui/widget/UISpriteAnimation.h"

void SeatEffect::Describe(ComponentInfo& info)
{
    info.Handler("Play", &SeatEffect::Play);
    info.Handler("PlayParticle", &SeatEffect::PlayParticle);
    info.Handler("Stop", &SeatEffect::Stop);
}

void SeatEffect::OnCreated()
{
    Component::OnCreated();
    // If Play came first, the parts are already collected, and a Stop here would end the effect
    // that has just begun.
    if (!_inited)
        Stop();
}

void SeatEffect::Collect()
{
    if (std::exchange(_inited, true))
        return;
    const auto take = [this](auto& list) {
        using T = std::remove_pointer_t<decltype(list[0].Get())>;
        for (T* const part : Object().GetComponentsBelow<T>(true))
            list.push_back(part);
    };
    take(_timerEvents);
    take(_tweeners);
    take(_particleSystems);
    take(_spriteAnims);
}

void SeatEffect::Rewind()
{
    Collect();
    for (const auto& timer : _timerEvents)
        timer->ResetTime();
    for (const auto& particles : _particleSystems)
        particles->Stop();
    for (const auto& tween : _tweeners) {
        tween->Rewind();
        // Rewound tweens stay disabled until something else starts them; Play doesn't.
        tween->SetEnabled(false);
    }
    for (const auto& animation : _spriteAnims)
        animation->ResetToBeginning();
}

void SeatEffect::Play()
{
    Rewind();
    Object().SetActive(true);
    for (const auto& animation : _spriteAnims)
        animation->Play();
}

void SeatEffect::PlayParticle()
{
    for (const auto& particles : _particleSystems)
        particles->Play();
}

void SeatEffect::Stop()
{
    Rewind();
    Object().SetActive(false);
}
