/*
 * Serves samples through a window: _values holds _count of them, starting at place _first. For an
 * unpacked sound the window is the whole sound; for a packed one it is a block that Decode moves
 * along the file.
 */
#include "engine/sound/SampleReader.h"

#include <algorithm>

#include "engine/sound/OggDecoder.h"

static constexpr size_t kBlock = 4096; // samples

// Pointer and count are taken once, so Values must be complete by now. A packed sound has none, so
// its count of 0 makes the first At decode.
SampleReader::SampleReader(std::shared_ptr<const Samples> from)
    : _from(std::move(from))
    , _values(_from->Values.data())
    , _count(_from->Values.size() / size_t(_from->Channels))
{
    if (_from->Packed.Size() == 0)
        return;
    _decoder = std::make_unique<OggDecoder>(_from->Packed);
    _block.resize(kBlock * size_t(_from->Channels));
    _values = _block.data();
}

SampleReader::~SampleReader() = default;
// Moving the vector keeps its buffer, so _values stays valid.
SampleReader::SampleReader(SampleReader&&) noexcept = default;
SampleReader& SampleReader::operator=(SampleReader&&) noexcept = default;

void SampleReader::Decode(size_t place)
{
    const auto channels = size_t(_from->Channels);
    // Going back means decoding again from the start.
    if (place < _first) {
        _decoder->GoToStart();
        _first = _count = 0;
    }
    while (place - _first >= _count) {
        // The last sample stays: the next one is blended with it.
        const size_t kept = _count > 0 ? 1 : 0;
        std::copy_n(_block.data() + (_count - kept) * channels, kept * channels, _block.data());
        // The first block holds places 0 to 4095, the second 4095 to 8190.
        _first += _count - kept;
        size_t filled = kept * channels;
        while (filled < _block.size()) {
            const long read = _decoder->Read(&_block[filled], _block.size() - filled);
            if (read <= 0)
                break;
            filled += size_t(read);
        }
        std::fill(_block.begin() + ptrdiff_t(filled), _block.end(), int16_t(0)); // what is broken is silent
        // Counts the silence, too, so the loop ends even past the end of the file.
        _count = kBlock;
    }
}
