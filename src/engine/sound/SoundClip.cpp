/*
 * Turns Ogg and WAV bytes into Samples. A long Ogg stays packed; a short one is returned at once,
 * with its length known, while a worker fills in the values and then sets IsReady. A WAV is
 * converted to 16 bits in one or two channels before it is returned. AddReaders registers both
 * with the asset library, where a finishing step makes the SoundClip.
 */
#include "engine/sound/SoundClip.h"

#include <SDL.h>
#include <cstring>

#include "engine/basics/Log.h"
#include "engine/core/AssetLibrary.h"
#include "engine/core/Workers.h"
#include "engine/sound/OggDecoder.h"

static constexpr float kLong = 15; // seconds; what is longer is decoded while it plays
// 23,040,000 bytes, compared with the data before conversion; at a lower rate or with fewer
// channels they last longer.
static constexpr size_t kMostBytes = 2 * 60 * 48000 * 2 * 2; // of a wave: two minutes

static void Decode(const FileBytes& bytes, std::vector<int16_t>& values)
{
    OggDecoder decoder(bytes);
    // Fills with zeros, so whatever the loop doesn't reach is silence.
    values.resize(decoder.Count() * size_t(decoder.Channels()));
    for (size_t place = 0; place < values.size();) {
        const long read = decoder.Read(&values[place], values.size() - place);
        if (read <= 0)
            return; // what is broken is silent
        place += size_t(read);
    }
}

std::shared_ptr<const Samples> Samples::FromOgg(const FileBytes& bytes)
{
    OggDecoder decoder(bytes);
    if (!decoder.IsOpen())
        return nullptr;
    auto samples = std::make_shared<Samples>();
    samples->Channels = decoder.Channels();
    samples->Rate = decoder.Rate();
    samples->Count = decoder.Count();
    if (samples->Seconds() > kLong) {
        samples->Packed = bytes;
        return samples;
    }
    // Must come before the work is handed over, or a quick worker's true could be overwritten.
    samples->IsReady = false;
    // The captured pointer keeps the samples alive if the clip is dropped before the worker is
    // done.
    Workers::Do([samples, bytes] {
        Decode(bytes, samples->Values);
        // Set after the last write to Values, so whoever reads true may read them as well.
        samples->IsReady = true;
        samples->IsReady.notify_all();
    });
    return samples;
}

std::shared_ptr<const Samples> Samples::FromWav(const FileBytes& bytes)
{
    SDL_AudioSpec spec;
    uint8_t* data = nullptr;
    uint32_t size = 0;
    // The 1 makes SDL close the stream, also on failure.
    if (!SDL_LoadWAV_RW(SDL_RWFromConstMem(bytes.View().data(), int(bytes.Size())), 1, &spec, &data, &size))
        return nullptr;
    const std::unique_ptr<uint8_t, decltype(&SDL_FreeWAV)> freer(data, &SDL_FreeWAV);

    SDL_AudioCVT change;
    // More than two channels are mixed down to two. The rate stays, since the mixer adapts its
    // step to it.
    const int channels = std::min<int>(spec.channels, 2);
    if (size == 0 || size > kMostBytes
        || SDL_BuildAudioCVT(&change, spec.format, spec.channels, spec.freq, AUDIO_S16SYS, uint8_t(channels), spec.freq)
            < 0)
        return nullptr;
    // SDL converts in place, so the buffer needs room for the largest stage: going from 8 to 16
    // bits doubles the size.
    std::vector<uint8_t> buffer(size_t(size) * size_t(std::max(change.len_mult, 1)));
    std::memcpy(buffer.data(), data, size);
    change.buf = buffer.data();
    change.len = int(size);
    // Stands when no conversion is needed and SDL_ConvertAudio, which would set it, is skipped.
    change.len_cvt = int(size);
    if (change.needed && SDL_ConvertAudio(&change) != 0)
        return nullptr;

    auto samples = std::make_shared<Samples>();
    samples->Channels = channels;
    samples->Rate = spec.freq;
    // Cuts off an incomplete frame: 10 bytes in stereo are 5 values, of which 4 are kept.
    samples->Values.resize(size_t(change.len_cvt) / sizeof(int16_t) / size_t(channels) * size_t(channels));
    samples->Count = samples->Values.size() / size_t(channels);
    std::memcpy(samples->Values.data(), buffer.data(), samples->Values.size() * sizeof(int16_t));
    return samples;
}

size_t SoundClip::MemorySize() const
{
    const size_t packed = _samples->Packed.Size();
    // Goes by Count, which is known from the start, and not by Values, which a worker may still be
    // filling.
    return packed ? packed : _samples->Count * size_t(_samples->Channels) * sizeof(int16_t);
}

void SoundClip::AddReaders(AssetLibrary& assets)
{
    const auto reader = [](auto* decode) -> AssetLibrary::Reader {
        return [decode](const FileBytes& bytes, const std::string& path) -> AssetLibrary::Finish {
            // The bytes are decoded when this Finish is made; running it only wraps the samples or
            // logs the failure.
            return [samples = decode(bytes), path]() -> Asset<AssetObject> {
                if (samples)
                    return MakeAsset<SoundClip>(samples);
                EngineLog::Error(path + " is no sound");
                return nullptr;
            };
        };
    };
    assets.AddReader("ogg", AssetKind::Sound, reader(&Samples::FromOgg));
    assets.AddReader("wav", AssetKind::Sound, reader(&Samples::FromWav));
}
