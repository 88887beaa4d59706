#pragma once
#include <cstddef>
#include <cstdint>
#include <string_view>
#include <vorbis/vorbisfile.h>

// Decodes an Ogg Vorbis file in memory, which must outlive it.
class OggDecoder {
public:
    explicit OggDecoder(std::string_view bytes);
    ~OggDecoder();
    OggDecoder(const OggDecoder&) = delete;

    // False when the bytes are no sound that can be played here.
    bool IsOpen() const { return _channels > 0; }
    int Rate() const { return _rate; }
    int Channels() const { return _channels; }
    size_t Count() const { return _count; } // samples of each channel

    // The next values, the channels in turn; 0 at the end, below 0 where the file is broken.
    long Read(int16_t* values, size_t most);
    void GoToStart() { ov_pcm_seek(&_file, 0); }

private:
    const std::string_view _bytes;
    size_t _place = 0;
    OggVorbis_File _file {};
    int _rate = 0, _channels = 0;
    size_t _count = 0;
};
