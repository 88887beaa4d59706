#include "engine/codec/Crc32.h"

#include <zlib.h>

uint32_t Crc32(ByteView data, uint32_t before) { return uint32_t(crc32_z(before, data.data(), data.size())); }
