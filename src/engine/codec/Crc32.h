#pragma once
#include "engine/basics/Bytes.h"

// The checksum of ZIP files: quick, and good against damage, not against intent. For data that comes piece by piece,
// each call continues with the result of the last.
uint32_t Crc32(ByteView data, uint32_t before = 0);
