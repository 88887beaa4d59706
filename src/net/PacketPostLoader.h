#pragma once
#include <stdexcept>

#include "engine/codec/AesCbcChain.h"
#include "net/KuvCommonHead.h"
#include "net/MemoryStreamEx.h"

namespace Kuv::Net {
// A body that cannot be unpacked, though nothing is wrong with the packets that follow.
struct UnpackError : std::runtime_error {
    using std::runtime_error::runtime_error;
};
// One that no honest server sends.
struct BadBodyError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Takes received bodies out of a session's stream.
class PacketPostLoader {
public:
    // Reads the body that belongs to the head, decrypts and unpacks it as the flags say, and puts its length into the
    // head. Anything thrown but UnpackError means that no later packet can be trusted.
    static void Load(KuvCommonHead& head, Common::MemoryStreamEx& stream, AesCbcChain* decryptor, Bytes& body);

private:
    static void Uncompress(ByteView archive, Bytes& body);
};
} // namespace Kuv::Net
