/*
 * Adds the playing voices up into stereo float frames. Start, Set and Stop change the list of
 * voices under _lock, and Mix, called by the device's thread, takes the same lock while MixOne
 * advances each voice and the finished ones are dropped. A voice's volume moves to its target in
 * small steps, so a stopped one stays listed until it has faded out. The sum is bent below full
 * scale after the lock is released.
 */
#include "engine/sound/Mixer.h"

#include <SDL.h>

#include "engine/basics/Log.h"

Mixer* Mixer::s_mixer = nullptr;

// 1 / 220.5, about 0.0045: going from silence to full volume takes 221 samples, or 5 ms.
static constexpr float kGlide = 1.0f / (0.005f * Mixer::kRate); // of the full volume a sample
static constexpr float kLoud = 0.75f; // above this the sum is bent, so that many sounds at once don't crackle

Mixer::Mixer() { s_mixer = this; }

Mixer::~Mixer()
{
    // The device goes first, because its callback uses this object until the close returns.
    if (_device) {
        SDL_CloseAudioDevice(_device);
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }
    s_mixer = nullptr;
}

std::unique_ptr<Mixer> Mixer::OnDevice()
{
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) {
        EngineLog::Warn(std::string("There is no sound: ") + SDL_GetError());
        return nullptr;
    }
    auto mixer = std::make_unique<Mixer>();
    SDL_AudioSpec wanted {};
    wanted.freq = kRate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 1024;
    wanted.userdata = mixer.get();
    wanted.callback = [](void* mixer, uint8_t* out, int size) {
        // SDL counts bytes, and a frame is two floats: 8192 bytes are 1024 frames.
        static_cast<Mixer*>(mixer)->Mix(reinterpret_cast<float*>(out), size / int(2 * sizeof(float)));
    };
    // No changes to the wanted format are allowed, so SDL converts for the device and Mix can
    // count on kRate, floats and two channels.
    mixer->_device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (!mixer->_device) {
        EngineLog::Warn(std::string("There is no sound device: ") + SDL_GetError());
        // The destructor skips this when there is no device, so it is done here.
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        return nullptr;
    }
    // SDL opens devices paused.
    SDL_PauseAudioDevice(mixer->_device, 0);
    return mixer;
}

void Mixer::SetPaused(bool paused)
{
    if (_device)
        SDL_PauseAudioDevice(_device, paused);
}

Mixer::Voice Mixer::Start(std::shared_ptr<const Samples> samples, float volume, float pitch, bool loops)
{
    // Made before locking, since it may open a decoder, and the device's thread should not wait
    // for that.
    SampleReader reader(std::move(samples));
    const std::lock_guard lock(_lock);
    // Ids start at 1, which keeps 0 free for none. Volume equals Target, so a sound starts without
    // a glide.
    _playing.push_back({ ++_last, std::move(reader), 0, volume, volume, pitch, loops, false });
    return _last;
}

void Mixer::Set(Voice voice, float volume, float pitch)
{
    const std::lock_guard lock(_lock);
    for (Playing& one : _playing) {
        // A stopping voice takes no new target; otherwise it would never fade to 0 and leave the
        // list.
        if (one.Id == voice && !one.Stops) {
            one.Target = volume;
            one.Pitch = pitch;
        }
    }
}

void Mixer::Stop(Voice voice)
{
    const std::lock_guard lock(_lock);
    for (Playing& one : _playing) {
        if (one.Id == voice) {
            one.Target = 0;
            one.Stops = true;
        }
    }
}

int Mixer::CountVoices() const
{
    const std::lock_guard lock(_lock);
    return int(_playing.size());
}

// False once it is over.
bool Mixer::MixOne(Playing& one, float* out, int frames)
{
    const Samples& from = one.From.From();
    // Places to move on for each output frame: 0.5 for 22050 Hz at pitch 1. The lowest pitch keeps
    // it above 0, as SampleReader wants places that go forward.
    const double step = double(from.Rate) / kRate * std::max(one.Pitch, 0.01f);
    for (int i = 0; i < frames; ++i) {
        const size_t here = size_t(one.Place);
        // The last sample blends with itself, even in a loop. Count must be at least 1.
        const size_t next = std::min(here + 1, from.Count - 1);
        const float share = float(one.Place - double(here));
        const auto at = [&](size_t channel) {
            const float a = one.From.At(here, channel), b = one.From.At(next, channel);
            return (a + (b - a) * share) / 32768;
        };
        const float left = at(0), right = from.Channels == 2 ? at(1) : left;
        one.Volume += std::clamp(one.Target - one.Volume, -kGlide, kGlide);
        out[2 * i] += left * one.Volume;
        out[2 * i + 1] += right * one.Volume;

        one.Place += step;
        if (one.Place >= double(from.Count)) {
            if (!one.Loops)
                return false;
            // Keeps the fraction, so a loop stays in time: place 100.5 of 100 samples goes on at
            // 0.5.
            one.Place = std::fmod(one.Place, double(from.Count));
        }
    }
    // The last glide step is exactly what remains, so the volume does reach 0.
    return !(one.Stops && one.Volume == 0);
}

void Mixer::Mix(float* out, int frames)
{
    std::fill_n(out, 2 * frames, 0.0f);
    {
        const std::lock_guard lock(_lock);
        std::erase_if(_playing, [&](Playing& one) { return !MixOne(one, out, frames); });
    }
    for (float* value = out; value < out + 2 * frames; ++value) {
        // A sum of 1.0 is 0.25 over and becomes 0.75 + 0.25 * tanh(1), about 0.94. However loud
        // the sum, the result does not pass 1.
        const float over = std::abs(*value) - kLoud;
        if (over > 0)
            *value = std::copysign(kLoud + (1 - kLoud) * std::tanh(over / (1 - kLoud)), *value);
    }
}
