/*
 * Shows the text of a hand, as a plain label for other players and as an animated banner for the
 * local one, and makes a glow swell and fade. Open closes an old banner and waits for it before it
 * shows the new text. _state follows the banner through opening and closing, and OnCompleted,
 * registered by name for the object file, ends either. Only the latest call to Open or Close
 * counts.
 */
#include "table/view/TableHandResult.h"

#include "base/time/TimerEvent.h"
#include "engine/core/Clock.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Label.h"
#include "engine/view/Particles.h"
#include "engine/view/Sprite.h"
#include "engine/view/Tween.h"

void TableHandResult::Describe(ComponentInfo& info)
{
    info.Handler("OnCompleted", &TableHandResult::OnCompleted);
    info.Handler("PlayParticle", &TableHandResult::PlayParticle);
}

void TableHandResult::OnCreated()
{
    Component::OnCreated();
    _playerResult = FindPart<Label>("player");
    _myPlayerBackground = FindPart<Sprite>("myPlayer/background");
    _myPlayerResult = FindPart<Label>("myPlayer/background/Label");
    _timerEvents = Object().GetComponentsBelow<TimerEvent>(true);
    _particleSystems = Object().GetComponentsBelow<Particles>(true);
    // Close overwrites the tweens' durations, so the original ones are kept here for Open to
    // restore.
    for (Tween* const tween : Object().GetComponentsBelow<Tween>(true))
        _tweenDurationTable[tween] = tween->Duration;
    _playerResult->Object().SetActive(false);
    _myPlayerBackground->Object().SetActive(false);
}

Routine TableHandResult::Open(bool myPlayer, std::string handString)
{
    // Close() raises the number too, so an Open that still waits below then gives up; Close(bool)
    // doesn't, so Open can't cancel itself.
    const int call = ++_lastCall;
    if (_state != State::Closed)
        Close(true);
    while (_state != State::Closed)
        co_await NextFrame();
    if (call != _lastCall)
        co_return; // closed, or opened for another hand, while the old banner went
    _playerResult->SetText(handString);
    _playerResult->Object().SetActive(!myPlayer);
    if (!myPlayer)
        co_return;
    _state = State::Opening;
    _myPlayerResult->SetText(handString);
    _myPlayerBackground->Object().SetActive(!handString.empty());
    for (TimerEvent* const timer : _timerEvents)
        timer->ResetTime();
    for (const auto& [tween, duration] : _tweenDurationTable) {
        tween->Duration = duration;
        tween->Rewind();
        tween->PlayForward();
    }
    for (Particles* const particles : _particleSystems)
        particles->Stop();
}

void TableHandResult::Close()
{
    ++_lastCall;
    Close(false);
}

void TableHandResult::Close(bool forOpen)
{
    for (Particles* const particles : _particleSystems)
        particles->Stop();
    _playerResult->Object().SetActive(false);
    // A banner already closing is left to finish, unless Open waits for it and wants it faster.
    if (_state == State::Closed || (_state == State::Closing && !forOpen))
        return;
    _state = State::Closing;
    for (const auto& [tween, duration] : _tweenDurationTable) {
        // A tween at factor 0.5 with an original 0.4 s runs back in 0.2 s, or 0.1 s when another
        // banner waits.
        tween->Duration = tween->Factor() * duration * (forOpen ? 0.5f : 1.0f);
        tween->PlayReverse();
    }
}

void TableHandResult::OnCompleted()
{
    if (_state == State::Closing) {
        _state = State::Closed;
        _myPlayerBackground->Object().SetActive(false);
    } else if (_state == State::Opening) {
        _state = State::Opened;
    }
}

// Its timer runs once after the creation, too.
void TableHandResult::PlayParticle()
{
    if (_state == State::Closed || _state == State::Closing)
        return;
    for (Particles* const particles : _particleSystems)
        particles->Play();
}

// --- the glow

static constexpr float kGlowStep = 0.3f; // of its strength, a second
static constexpr float kGlowLevels = 32; // finer ones can't be seen, but each draws a third of the screen anew

void TableGlow::OnCreated()
{
    Component::OnCreated();
    _left = FindPart<Sprite>("left");
    _right = FindPart<Sprite>("right");
    Show();
}

void TableGlow::OnFrame()
{
    _lastAlpha += float(_dir) * kGlowStep * Clock::GameDelta();
    // Overshoot is mirrored at the ends: 1.02 becomes 0.98 and the glow turns to fading.
    if (_lastAlpha > 1) {
        _lastAlpha = 2 - _lastAlpha;
        _dir = -1;
    } else if (_lastAlpha < 0) {
        _lastAlpha = -_lastAlpha;
        _dir = 1;
    }
    Show();
}

void TableGlow::Show()
{
    // At 0.3 a second the rounded value changes about every tenth of a second: 0.51 gives 16/32,
    // 0.52 gives 17/32.
    const float alpha = std::round(_lastAlpha * kGlowLevels) / kGlowLevels;
    _left->SetAlpha(alpha);
    _right->SetAlpha(alpha);
}
