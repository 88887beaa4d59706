#include "engine/codec/ZipReader.h"

#include <algorithm>
#include <stdexcept>
#include <zlib.h>

#include "engine/codec/Crc32.h"
#include "engine/codec/ZipFormat.h"

namespace {
[[noreturn]] void Fail(const char* fault) { throw std::runtime_error(std::string("broken ZIP archive: ") + fault); }

// Begins again for each entry, which is quicker than beginning anew.
class Inflater {
public:
    Inflater()
    {
        if (inflateInit2(&_stream, -MAX_WBITS) != Z_OK)
            throw std::runtime_error("ZIP entries cannot be unpacked");
    }
    ~Inflater() { inflateEnd(&_stream); }
    Inflater(const Inflater&) = delete;

    void Run(ByteView packed, std::span<uint8_t> content)
    {
        uint8_t nothing;
        inflateReset(&_stream);
        _stream.next_in = const_cast<uint8_t*>(packed.data());
        _stream.avail_in = uInt(packed.size());
        _stream.next_out = content.empty() ? &nothing : content.data();
        _stream.avail_out = uInt(content.size());
        const int result = inflate(&_stream, Z_FINISH);
        if (result == Z_BUF_ERROR && _stream.avail_out == 0)
            throw std::length_error("a ZIP entry is larger than it says");
        if (result != Z_STREAM_END || _stream.avail_out > 0)
            Fail("an entry has another size than it says, or is damaged");
    }

private:
    z_stream _stream {};
};
} // namespace

void ZipReader::Open(ByteView archive)
{
    _archive = archive;
    _entries.clear();
    if (archive.size() < kZipEndLength)
        Fail("too short");
    // Only a comment may follow the end's record.
    size_t end = archive.size() - kZipEndLength;
    const size_t first = end > 0xFFFF ? end - 0xFFFF : 0;
    while (Number(end, 4) != kZipEnd) {
        if (end-- == first)
            Fail("no end");
    }

    size_t place = Number(end + 16, 4);
    for (uint64_t count = Number(end + 10, 2); count > 0; --count) {
        if (Number(place, 4) != kZipDirectoryEntry)
            Fail("an entry is missing in the directory");
        const size_t name = place + kZipDirectoryEntryLength;
        const size_t extra = name + Number(place + 28, 2);
        const size_t comment = extra + Number(place + 30, 2);
        if (extra > archive.size())
            Fail("cut short");
        Entry entry {
            .Name { AsText(archive.subspan(name, extra - name)) },
            .Size = Number(place + 24, 4),
            .PackedSize = Number(place + 20, 4),
            .Offset = Number(place + 42, 4),
            .Crc = uint32_t(Number(place + 16, 4)),
            .Method = uint16_t(Number(place + 10, 2)),
        };
        if (Number(place + 8, 2) & 1)
            Fail("an entry is encrypted");
        ReadWideSizes(entry, extra, comment);
        _entries.push_back(std::move(entry));
        place = comment + Number(place + 32, 2);
    }
}

Bytes ZipReader::Read(const Entry& entry, size_t limit) const
{
    if (entry.Size > limit)
        throw std::length_error("a ZIP entry is larger than allowed");
    Bytes content(entry.Size);
    Read(entry, content);
    return content;
}

void ZipReader::Read(const Entry& entry, std::span<uint8_t> content) const
{
    if (entry.Offset > _archive.size() || Number(entry.Offset, 4) != kZipEntry)
        Fail("an entry is not where the directory says");
    const size_t start = entry.Offset + kZipEntryLength + Number(entry.Offset + 26, 2) + Number(entry.Offset + 28, 2);
    if (start > _archive.size() || entry.PackedSize > _archive.size() - start)
        Fail("cut short");

    const ByteView packed = _archive.subspan(start, entry.PackedSize);
    thread_local Inflater inflater;
    if (entry.Method == kZipDeflated)
        inflater.Run(packed, content);
    else if (entry.Method == kZipStored && content.size() == packed.size())
        std::copy(packed.begin(), packed.end(), content.begin());
    else
        Fail("an entry is packed in an unknown way");
    if (Crc32(content) != entry.Crc)
        Fail("an entry's checksum is wrong");
}

// Little-endian.
uint64_t ZipReader::Number(size_t offset, int length) const
{
    if (offset > _archive.size() || _archive.size() - offset < size_t(length))
        Fail("cut short");
    uint64_t value = 0;
    for (int i = length - 1; i >= 0; --i)
        value = value << 8 | _archive[offset + i];
    return value;
}

// Some writers give the sizes as 64-bit numbers, also where 32 bits would do.
void ZipReader::ReadWideSizes(Entry& entry, size_t extra, size_t end) const
{
    constexpr uint32_t kElsewhere = 0xFFFFFFFF;
    constexpr uint16_t kWideSizes = 1;
    while (extra + 4 <= end) {
        const uint64_t kind = Number(extra, 2);
        const size_t length = Number(extra + 2, 2);
        extra += 4;
        if (kind == kWideSizes) {
            for (uint64_t* value : { &entry.Size, &entry.PackedSize, &entry.Offset }) {
                if (*value == kElsewhere) {
                    *value = Number(extra, 8);
                    extra += 8;
                }
            }
            return;
        }
        extra += length;
    }
}
