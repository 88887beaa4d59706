#pragma once
#include <cstdint>

// Parts of a ZIP archive, which begin with these marks.
constexpr uint32_t kZipEntry = 0x04034b50;
constexpr uint32_t kZipDirectoryEntry = 0x02014b50;
constexpr uint32_t kZipEnd = 0x06054b50;

// Lengths of their fixed fields.
constexpr size_t kZipEntryLength = 30;
constexpr size_t kZipDirectoryEntryLength = 46;
constexpr size_t kZipEndLength = 22;

enum ZipMethod : uint16_t { kZipStored = 0, kZipDeflated = 8 };
