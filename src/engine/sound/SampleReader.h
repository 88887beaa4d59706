#pragma once
#include <memory>
#include <vector>

#include "engine/sound/SoundClip.h"

class OggDecoder;

// Where a sound is being played: reads all of a short one, and decodes a long one on the way.
class SampleReader {
public:
    explicit SampleReader(std::shared_ptr<const Samples> from);
    ~SampleReader();
    SampleReader(SampleReader&&) noexcept;
    SampleReader& operator=(SampleReader&&) noexcept;

    const Samples& From() const { return *_from; }
    // Places go forward, or back to the start. The one before the last can be read again.
    int16_t At(size_t place, size_t channel)
    {
        if (place - _first >= _count)
            Decode(place);
        return _values[(place - _first) * size_t(_from->Channels) + channel];
    }

private:
    void Decode(size_t place);

    std::shared_ptr<const Samples> _from;
    const int16_t* _values;
    size_t _first = 0, _count; // what the values are
    std::unique_ptr<OggDecoder> _decoder;
    std::vector<int16_t> _block;
};
