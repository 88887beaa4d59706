#pragma once
#include "engine/codec/AesCbcChain.h"
#include "net/KuvCommonHead.h"

namespace Kuv::Net {
// Codes bodies for sending.
class PacketPreLoader {
public:
    // Packs and encrypts as the head's flags say, and puts into the head what was done and the length. False when the
    // body cannot go out: it would be too long, or in the clear.
    static bool Load(KuvCommonHead& head, Bytes& body, AesCbcChain* encryptor);

private:
    static Bytes Compress(ByteView body);
};
} // namespace Kuv::Net
