#pragma once
#include <cstdint>
#include <memory>
#include <mutex>
#include <vector>

#include "engine/sound/SampleReader.h"

// Adds up what plays and feeds the sound device. Whoever opens the window makes one; without it nothing is heard, and
// nothing else changes.
class Mixer {
public:
    static constexpr int kRate = 44100;

    // None when the machine has no sound device.
    static std::unique_ptr<Mixer> OnDevice();
    Mixer(); // whoever makes one without a device takes the sound out by Mix
    ~Mixer();
    Mixer(const Mixer&) = delete;
    static Mixer* Find() { return s_mixer; }

    // While the app is in the background.
    void SetPaused(bool paused);

    // A sound being played; 0 is none.
    using Voice = uint32_t;
    Voice Start(std::shared_ptr<const Samples> samples, float volume, float pitch, bool loops);
    // Glides there within a few milliseconds, so that nothing clicks.
    void Set(Voice voice, float volume, float pitch);
    void Stop(Voice voice);
    int CountVoices() const;

    // The next frames, left and right in turn. The device's thread calls it.
    void Mix(float* out, int frames);

private:
    struct Playing {
        Voice Id;
        SampleReader From;
        double Place; // in samples
        float Volume, Target, Pitch;
        bool Loops, Stops;
    };
    static bool MixOne(Playing& one, float* out, int frames);

    static Mixer* s_mixer;
    mutable std::mutex _lock;
    std::vector<Playing> _playing;
    Voice _last = 0;
    uint32_t _device = 0;
};
