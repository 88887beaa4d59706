#pragma once
#include "net/KuvCommonHead.h"

namespace Kuv::Net {
// A packet to be sent. Sending leaves the body as it is and puts into the head what travelled.
class KuvPacket {
public:
    KuvPacket(uint8_t category, uint16_t command)
        : Header(category, command)
    {
    }

    KuvCommonHead Header;
    Bytes DataStream; // the body

protected:
    // Throws when the body is too long for a packet.
    void SetBodyLength();
};
} // namespace Kuv::Net
