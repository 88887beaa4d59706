/*
 * Keeps a sound's time by frames and drives a mixer voice beside it. Play sets the counters back,
 * OnAnimate moves delay, playing time and fade on, and Stop is the one place where playing ends,
 * so both callbacks run from there. The voice may be missing, for want of a mixer or of a decoded
 * clip: the sound still counts as playing and ends on time.
 */
#include "engine/sound/SoundSource.h"

#include "engine/core/App.h"
#include "engine/core/ComponentInfo.h"
#include "engine/sound/Mixer.h"
#include "engine/sound/SoundListener.h"
#include "engine/sound/SoundManager.h"

void SoundSource::Describe(ComponentInfo& info)
{
    info.Field("clip", &SoundSource::Clip);
    info.Field("volume", &SoundSource::Volume);
    info.Field("pitch", &SoundSource::Pitch);
    info.Field("inSpace", &SoundSource::IsInSpace);
}

void SoundSource::Play(SoundOptions options)
{
    // Before the new options are stored, or the old sound's end would run the new OnEnded.
    Stop();
    if (options.Volume != SoundOptions::kDefault)
        Volume = options.Volume;
    if (options.Pitch != SoundOptions::kDefault)
        Pitch = options.Pitch;
    _options = std::move(options);
    _playing = true;
    _begun = _options.Delay <= 0;
    _waited = _played = 0;
    _fade = 1;
    _fadeSpeed = 0;
    _beginFrame = App::Get().FrameNumber();
    // On an inactive source the sound ends at once, and OnEnded runs before Play returns.
    if (!IsActiveAndEnabled())
        Stop();
    else if (_begun)
        StartVoice();
}

// From its beginning, also when it was decoded a little late. Much later it would no longer fit what is seen.
void SoundSource::StartVoice()
{
    static constexpr float kLatest = 0.3f; // seconds
    Mixer* mixer = Mixer::Find();
    // A loop can start at any time; the limit is for sounds that play once.
    if (mixer && Clip && Clip->IsReady() && (_options.Loops || _played < kLatest))
        _voice = mixer->Start(Clip->GetSamples(), HeardVolume(), Pitch, _options.Loops);
}

void SoundSource::Stop()
{
    if (!std::exchange(_playing, false))
        return;
    if (Mixer* mixer = Mixer::Find())
        mixer->Stop(_voice);
    _voice = 0;
    // Taken out before they run, because a callback may call Play, which fills the same fields
    // again.
    const Callback ended = std::exchange(_options.OnEnded, {}), faded = std::exchange(_onFaded, {});
    ended();
    faded();
}

void SoundSource::FadeOut(float seconds, Callback onFaded)
{
    if (!_playing) {
        onFaded();
        return;
    }
    _onFaded = std::move(onFaded);
    // From the share that is left: at 0.5, a fade of 2 seconds loses 0.25 a second.
    if (seconds > 0)
        _fadeSpeed = _fade / seconds;
    else
        Stop();
}

float SoundSource::HeardVolume() const
{
    const SoundManager& manager = SoundManager::Get();
    const float volume = Volume * _fade * (IsMusic ? manager.MusicVolume() : manager.EffectVolume());
    const SceneObject* listener = IsInSpace ? SoundListener::Find() : nullptr;
    if (!listener)
        return volume;
    const float distance = (Object().Position() - listener->Position()).Length();
    // At distance 1 of 2.5 this leaves 0.6 of the volume; beyond the reach it would turn negative
    // without the max.
    return volume * std::max(1 - distance / kReach, 0.0f);
}

void SoundSource::OnAnimate()
{
    if (!_playing)
        return;
    float step = Delta(true, _beginFrame);
    if (!_begun) {
        _waited += step;
        if (_waited < _options.Delay)
            return;
        // Only the time beyond the delay counts as played: a delay of 0.5 and 0.51 waited leave
        // 0.01.
        step = _waited - _options.Delay;
        _begun = true;
        StartVoice();
    }
    // Counted in the clip's own seconds: at pitch 2, a clip of 3 seconds is over after 1.5.
    _played += step * Pitch;
    _fade -= step * _fadeSpeed;
    if (!Clip || _fade <= 0) {
        Stop();
    } else if (!_options.Loops && _played >= Clip->Seconds()) {
        _voice = 0; // the device may still have a few milliseconds of it to play
        Stop();
    } else if (!_voice) {
        StartVoice();
    } else if (Mixer* mixer = Mixer::Find()) {
        mixer->Set(_voice, HeardVolume(), Pitch);
    }
}

void SoundSource::OnDisabled()
{
    Animated::OnDisabled();
    // Stop would run the callbacks, and they must not run for a destroyed source.
    if (IsDestroyed() || Object().IsDestroyed()) {
        _options.OnEnded = {};
        _onFaded = {};
    }
    Stop();
}
