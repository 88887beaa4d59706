#pragma once
#include <limits>

#include "engine/core/Animated.h"
#include "engine/core/Callbacks.h"
#include "engine/sound/SoundClip.h"

struct SoundOptions {
    // For volume and pitch: the source's own.
    static constexpr float kDefault = std::numeric_limits<float>::max();

    bool Loops = false;
    float Delay = 0; // seconds
    float Volume = kDefault, Pitch = kDefault;
    Callback OnEnded; // runs once: at the end, when stopped, faded out or hidden; not when destroyed
};

// Plays one sound at the place of its object: full at the listener, silent from kReach on. It ends on time, heard or
// not, in unscaled time.
class SoundSource : public Animated {
public:
    static void Describe(ComponentInfo& info);
    static constexpr float kReach = 2.5f; // world units

    // Changes act at once, those of the clip with the next play.
    Asset<SoundClip> Clip;
    float Volume = 1, Pitch = 1;
    bool IsInSpace = true; // otherwise heard everywhere alike
    bool IsMusic = false; // goes by the music's volume and isn't stopped with the effects

    // What it played before ends. Without a clip the new one ends in the next frame.
    void Play(SoundOptions options = {});
    void Stop();
    // Stops it over this time. The callback runs afterwards, or at once when nothing plays.
    void FadeOut(float seconds, Callback onFaded = {});

    bool IsPlaying() const { return _playing; }
    // With everything that makes it softer.
    float HeardVolume() const;

private:
    void OnAnimate() override;
    void OnDisabled() override;
    void StartVoice();

    SoundOptions _options;
    Callback _onFaded;
    float _waited = 0, _played = 0; // seconds
    float _fade = 1, _fadeSpeed = 0; // the share that is left; what it loses a second
    uint32_t _beginFrame = 0;
    uint32_t _voice = 0;
    bool _playing = false, _begun = false;
};
