#pragma once
#include <array>
#include <string>

#include "engine/basics/Bytes.h"
#include "net/SharedConst.h"

namespace Kuv::Net {
// The 8 bytes before each body. Numbers are little-endian.
struct KuvCommonHead {
    enum Flag : uint8_t {
        None = 0,
        Compress = 1,
        Encryption = 2,
        CompEncry = 3,
        dumy1 = 4,
        dumy2 = 8,
        dumy3 = 16,
        dumy4 = 32,
        dumy5 = 64,
        All = 255
    };
    using Wire = std::array<uint8_t, SharedConst::MAX_PACKET_HEADER_TOTAL_SIZE>;

    uint8_t Category = 0;
    Flag PacketFlag = None;
    uint16_t Seq = 0;
    uint16_t Command = 0; // 0 is the server's handshake
    uint16_t BodyLength = 0; // as coded

    KuvCommonHead() = default;
    KuvCommonHead(uint8_t category, uint16_t command)
        : Category(category)
        , Command(command)
    {
    }
    explicit KuvCommonHead(const Wire& bytes);

    // Whether every bit of the value is set.
    bool IsPacketFlag(Flag value) const { return (PacketFlag & value) == value; }
    // Clears bits that are set.
    void DelPacketFlag(Flag value) { PacketFlag = Flag(PacketFlag ^ value); }

    Wire GetBytes() const;
    std::string ToString() const; // "CmdNo(10),Flag(Compress),BodyLen(21)"
};
} // namespace Kuv::Net
