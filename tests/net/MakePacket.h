/*
 * Puts a header in front of a body and sets the flags as given, without encrypting or compressing
 * anything itself: the caller does that.
 */
#pragma once
#include "net/KuvCommonHead.h"

// A packet as it travels.
inline Bytes MakePacket(uint16_t command, uint16_t sequence, ByteView body, uint8_t flags = 0)
{
    Kuv::Net::KuvCommonHead head(2, command);
    head.PacketFlag = Kuv::Net::KuvCommonHead::Flag(flags);
    head.Seq = sequence;
    head.BodyLength = uint16_t(body.size());
    const auto bytes = head.GetBytes();
    Bytes packet(bytes.begin(), bytes.end());
    packet.insert(packet.end(), body.begin(), body.end());
    return packet;
}
