#pragma once
#include <atomic>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/FileBytes.h"

class AssetLibrary;

// A sound's samples; the mixer's thread may still play them when the clip is gone. A SampleReader reads them.
struct Samples {
    int Rate = 44100; // a second
    int Channels = 1; // 1 or 2, which alternate
    size_t Count = 0; // of each channel
    std::vector<int16_t> Values;
    FileBytes Packed; // music stays an Ogg file, and has no values
    std::atomic<bool> IsReady = true; // false while another thread still decodes the values

    float Seconds() const { return float(Count) / float(Rate); }
    // None when the bytes are no sound in this format, or an absurdly long one.
    static std::shared_ptr<const Samples> FromOgg(const FileBytes& bytes);
    static std::shared_ptr<const Samples> FromWav(const FileBytes& bytes);
};

class SoundClip final : public AssetObject {
public:
    static constexpr AssetKind Kind = AssetKind::Sound;
    explicit SoundClip(std::shared_ptr<const Samples> samples)
        : _samples(std::move(samples))
    {
    }
    // So that the library loads .ogg and .wav files.
    static void AddReaders(AssetLibrary& assets);

    AssetKind GetKind() const override { return Kind; }
    size_t MemorySize() const override;
    // Short sounds are decoded by another thread, which goes on after they are loaded.
    bool IsReady() const override { return _samples->IsReady; }
    float Seconds() const { return _samples->Seconds(); }
    const std::shared_ptr<const Samples>& GetSamples() const { return _samples; }

private:
    std::shared_ptr<const Samples> _samples;
};
