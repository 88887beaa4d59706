#pragma once
#include <string_view>

#include "engine/basics/Bytes.h"
#include "engine/time/DateTime.h"

// Packs a ZIP archive in memory. Each entry's sizes stand before its data, where some readers rely on them.
class ZipWriter {
public:
    // Deflate levels go from 1, quick, to 9, small.
    explicit ZipWriter(int level = 6)
        : _level(level)
    {
    }

    // Folders in the name are separated by "/"; the empty name is allowed.
    void Add(std::string_view name, ByteView content, LocalDateTime written = {});
    // The whole archive. Nothing can be added after that.
    Bytes Finish();

private:
    const int _level;
    Bytes _archive;
    Bytes _directory; // stands at the end of the archive
    uint16_t _count = 0;
};
