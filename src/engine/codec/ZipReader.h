#pragma once
#include <string>
#include <vector>

#include "engine/basics/Bytes.h"

// Reads a ZIP archive that lies in memory, and stays there as long as the reader. A broken archive throws.
class ZipReader {
public:
    struct Entry {
        std::string Name;
        uint64_t Size; // as declared
        uint64_t PackedSize;
        uint64_t Offset;
        uint32_t Crc;
        uint16_t Method;
    };

    ZipReader() = default;
    explicit ZipReader(ByteView archive) { Open(archive); }
    // Reads another one in the place of the last.
    void Open(ByteView archive);

    // In the archive's order.
    const std::vector<Entry>& Entries() const { return _entries; }
    // Throws when the entry is, or says it is, larger than the limit.
    Bytes Read(const Entry& entry, size_t limit) const;
    // Into memory of the declared size. An entry that is larger than it says throws std::length_error.
    void Read(const Entry& entry, std::span<uint8_t> content) const;

private:
    uint64_t Number(size_t offset, int length) const;
    void ReadWideSizes(Entry& entry, size_t extra, size_t end) const;

    ByteView _archive;
    std::vector<Entry> _entries;
};
