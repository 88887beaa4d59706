#include "engine/codec/ZipWriter.h"

#include <algorithm>
#include <limits>
#include <stdexcept>
#include <zlib.h>

#include "engine/codec/Crc32.h"
#include "engine/codec/ZipFormat.h"

namespace {
void Put16(Bytes& bytes, uint32_t value) { bytes.insert(bytes.end(), { uint8_t(value), uint8_t(value >> 8) }); }
void Put32(Bytes& bytes, uint32_t value)
{
    Put16(bytes, value);
    Put16(bytes, value >> 16);
}

// Counted in steps of two seconds, from 1980 on.
uint32_t ToArchiveTime(LocalDateTime time)
{
    if (time.Year() < 1980 || time.Year() > 2107)
        return 1 << 21 | 1 << 16;
    return uint32_t(time.Year() - 1980) << 25 | time.Month() << 21 | time.Day() << 16 | time.Hour() << 11
        | time.Minute() << 5 | time.Second() / 2;
}

void AppendDeflated(Bytes& archive, ByteView content, int level)
{
    z_stream stream {};
    if (deflateInit2(&stream, level, Z_DEFLATED, -MAX_WBITS, MAX_MEM_LEVEL - 1, Z_DEFAULT_STRATEGY) != Z_OK)
        throw std::runtime_error("the ZIP entry cannot be packed");
    const size_t start = archive.size();
    archive.resize(start + deflateBound(&stream, content.size()));
    stream.next_in = const_cast<uint8_t*>(content.data());
    stream.avail_in = uInt(content.size());
    stream.next_out = archive.data() + start;
    stream.avail_out = uInt(archive.size() - start);
    deflate(&stream, Z_FINISH); // in one go: the bound is never exceeded
    archive.resize(start + stream.total_out);
    deflateEnd(&stream);
}
} // namespace

void ZipWriter::Add(std::string_view name, ByteView content, LocalDateTime written)
{
    constexpr size_t kMost = std::numeric_limits<int32_t>::max();
    if (name.size() > 0xFFFF || content.size() > kMost || _archive.size() > kMost || _count == 0xFFFF)
        throw std::length_error("too much for one ZIP archive");

    const bool isAscii = std::all_of(name.begin(), name.end(), [](char letter) { return letter >= 0; });
    const size_t start = _archive.size();
    const auto putHead = [&, crc = Crc32(content)](Bytes& bytes, size_t packed) {
        Put16(bytes, 20); // the version that a reader must know
        Put16(bytes, isAscii ? 0 : 1 << 11);
        Put16(bytes, kZipDeflated);
        Put32(bytes, ToArchiveTime(written));
        Put32(bytes, uint32_t(crc));
        Put32(bytes, uint32_t(packed));
        Put32(bytes, uint32_t(content.size()));
        Put16(bytes, uint32_t(name.size()));
        Put16(bytes, 0); // no extra fields
    };

    Bytes packed;
    AppendDeflated(packed, content, _level);
    Put32(_archive, kZipEntry);
    putHead(_archive, packed.size());
    _archive.insert(_archive.end(), name.begin(), name.end());
    _archive.insert(_archive.end(), packed.begin(), packed.end());

    Put32(_directory, kZipDirectoryEntry);
    Put16(_directory, 20);
    putHead(_directory, packed.size());
    Put16(_directory, 0); // no comment
    Put16(_directory, 0); // first disk
    Put16(_directory, 0);
    Put32(_directory, 0); // no attributes
    Put32(_directory, uint32_t(start));
    _directory.insert(_directory.end(), name.begin(), name.end());
    ++_count;
}

Bytes ZipWriter::Finish()
{
    const size_t start = _archive.size();
    _archive.insert(_archive.end(), _directory.begin(), _directory.end());
    Put32(_archive, kZipEnd);
    Put32(_archive, 0); // one disk
    Put16(_archive, _count);
    Put16(_archive, _count);
    Put32(_archive, uint32_t(_directory.size()));
    Put32(_archive, uint32_t(start));
    Put16(_archive, 0); // no comment
    return std::move(_archive);
}
