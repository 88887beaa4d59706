/*
 * Lets vorbisfile read from bytes in memory, through callbacks that share the position _place. The
 * constructor sets _channels, and with it IsOpen, only after the stream has opened and passed the
 * checks on channels, rate and length.
 */
#include "engine/sound/OggDecoder.h"

#include <algorithm>

OggDecoder::OggDecoder(std::string_view bytes)
    : _bytes(bytes)
{
    ov_callbacks callbacks {};
    callbacks.read_func = [](void* out, size_t size, size_t count, void* from) -> size_t {
        auto& self = *static_cast<OggDecoder*>(from);
        // Copies no more than is left; 0 at the end tells vorbisfile that the file is over.
        const size_t read = self._bytes.copy(static_cast<char*>(out), size * count, self._place);
        self._place += read;
        return read / size;
    };
    callbacks.seek_func = [](void* from, ogg_int64_t way, int origin) {
        auto& self = *static_cast<OggDecoder*>(from);
        const size_t base = origin == SEEK_SET ? 0 : origin == SEEK_CUR ? self._place : self._bytes.size();
        const ogg_int64_t place = ogg_int64_t(base) + way;
        // The end itself is a valid place, but copy throws for one beyond it.
        if (place < 0 || place > ogg_int64_t(self._bytes.size()))
            return -1;
        self._place = size_t(place);
        return 0;
    };
    callbacks.tell_func = [](void* from) { return long(static_cast<OggDecoder*>(from)->_place); };
    if (ov_open_callbacks(this, &_file, nullptr, 0, callbacks) != 0)
        return;
    const vorbis_info* info = ov_info(&_file, -1);
    const ogg_int64_t count = ov_pcm_total(&_file, -1);
    // A count below 0 is an error code, so this turns away failures as well as empty sounds.
    if (info->channels > 2 || info->rate < 4000 || info->rate > 192000 || count <= 0)
        return;
    _channels = info->channels;
    _rate = int(info->rate);
    _count = size_t(count);
}

OggDecoder::~OggDecoder() { ov_clear(&_file); }

long OggDecoder::Read(int16_t* values, size_t most)
{
    int part = 0;
    // One call gives 65536 bytes at most, and often fewer, so callers loop until they have enough.
    const size_t bytes = std::min<size_t>(most * sizeof(int16_t), 1 << 16);
    const long read = ov_read(&_file, reinterpret_cast<char*>(values), int(bytes), 0, 2, 1, &part);
    // A second stream could have other channels.
    return part != 0 ? -1 : read / long(sizeof(int16_t));
}
