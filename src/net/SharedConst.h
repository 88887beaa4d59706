#pragma once
#include <cstddef>
#include <cstdint>

// What client and servers agree on about packets.
namespace Kuv::Net::SharedConst {
inline constexpr size_t MAX_PACKET_HEADER_TOTAL_SIZE = 8;
inline constexpr size_t MAX_BODY_LENGTH = 61440; // as it travels
inline constexpr size_t MAX_UNPACKED_LENGTH = 65535; // the most that a head can say
inline constexpr size_t MIN_PACKET_COMPRESS_SIZE = 20; // only longer bodies are compressed
inline constexpr int PACKET_COMPRESS_LEVEL = 3;
} // namespace Kuv::Net::SharedConst
