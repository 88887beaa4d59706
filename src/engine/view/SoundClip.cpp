/*
 * Decodes whole Ogg and WAV files from memory into 16-bit samples of one or two channels. Both
 * decoders give null for what they can't use, and the readers for the asset library turn that into
 * a logged error and an empty asset. The sample rate of the file is kept.
 */
#include "engine/view/SoundClip.h"

#include <cstring>

#include <SDL.h>
#include <vorbis/vorbisfile.h>

#include "engine/basics/Log.h"
#include "engine/core/AssetLibrary.h"

static constexpr size_t kMostValues = 10 * 60 * 48000 * 2; // ten minutes

std::shared_ptr<const Samples> Samples::FromOgg(const std::string& bytes)
{
    struct Source {
        const std::string& Bytes;
        size_t Place;
    } source { bytes, 0 };
    ov_callbacks callbacks {};
    callbacks.read_func = [](void* out, size_t size, size_t count, void* from) -> size_t {
        Source& source = *static_cast<Source*>(from);
        // Copies what is left at most, and at the end 0 bytes, which the decoder takes as the end
        // of the file.
        const size_t read = source.Bytes.copy(static_cast<char*>(out), size * count, source.Place);
        source.Place += read;
        return read / size;
    };
    OggVorbis_File file;
    if (ov_open_callbacks(&source, &file, nullptr, 0, callbacks) != 0)
        return nullptr;
    // Made only after a successful opening, so each return from here on clears the file. With no
    // close callback the source itself is left alone.
    const std::unique_ptr<OggVorbis_File, decltype(&ov_clear)> closer(&file, &ov_clear);

    const vorbis_info* info = ov_info(&file, -1);
    if (info->channels < 1 || info->channels > 2 || info->rate < 4000 || info->rate > 192000)
        return nullptr;
    auto samples = std::make_shared<Samples>();
    samples->Channels = info->channels;
    samples->Rate = int(info->rate);
    std::vector<int16_t>& values = samples->Values;
    for (int part = 0;;) {
        char block[8192];
        // Gives the bytes it wrote, not values: signed, two bytes each, low byte first.
        const long read = ov_read(&file, block, sizeof block, 0, 2, 1, &part);
        if (read == 0)
            break;
        // A second stream could have other channels.
        if (read < 0 || part != 0 || values.size() > kMostValues)
            return nullptr;
        const size_t end = values.size();
        values.resize(end + size_t(read) / sizeof(int16_t));
        std::memcpy(values.data() + end, block, size_t(read));
    }
    values.shrink_to_fit();
    return values.empty() ? nullptr : samples;
}

std::shared_ptr<const Samples> Samples::FromWav(const std::string& bytes)
{
    SDL_AudioSpec spec;
    uint8_t* data = nullptr;
    uint32_t size = 0;
    if (!SDL_LoadWAV_RW(SDL_RWFromConstMem(bytes.data(), int(bytes.size())), 1, &spec, &data, &size))
        return nullptr;
    const std::unique_ptr<uint8_t, decltype(&SDL_FreeWAV)> freer(data, &SDL_FreeWAV);

    SDL_AudioCVT change;
    const int channels = std::min<int>(spec.channels, 2);
    if (size == 0 || size > kMostValues
        || SDL_BuildAudioCVT(&change, spec.format, spec.channels, spec.freq, AUDIO_S16SYS, uint8_t(channels), spec.freq)
            < 0)
        return nullptr;
    // SDL converts in place, so the buffer needs room for the largest step: 1000 bytes of 8-bit
    // sound need at least 2000 as 16-bit.
    std::vector<uint8_t> buffer(size_t(size) * size_t(std::max(change.len_mult, 1)));
    std::memcpy(buffer.data(), data, size);
    change.buf = buffer.data();
    change.len = int(size);
    // Stands for the result's length when no conversion is needed; otherwise SDL_ConvertAudio sets
    // it.
    change.len_cvt = int(size);
    if (change.needed && SDL_ConvertAudio(&change) != 0)
        return nullptr;

    auto samples = std::make_shared<Samples>();
    samples->Channels = channels;
    samples->Rate = spec.freq;
    // Whole frames only: 10 bytes of stereo are 5 values, of which 4 are kept.
    samples->Values.resize(size_t(change.len_cvt) / sizeof(int16_t) / size_t(channels) * size_t(channels));
    std::memcpy(samples->Values.data(), buffer.data(), samples->Values.size() * sizeof(int16_t));
    return samples;
}

void SoundClip::AddReaders(AssetLibrary& assets)
{
    const auto reader = [](auto* decode) -> AssetLibrary::Reader {
        return [decode](std::string bytes, const std::string& path) -> AssetLibrary::Finish {
            // Decoding is done here, while the reader runs; the function it returns has only the
            // asset to make.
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
