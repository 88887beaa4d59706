/*
 * Prepares a body for sending by packing it first and encrypting the result, both in place, and
 * sets the head's flags and length to match.
 */
#include "net/PacketPreLoader.h"

#include "engine/codec/ZipWriter.h"

namespace Kuv::Net {
bool PacketPreLoader::Load(KuvCommonHead& head, Bytes& body, AesCbcChain* encryptor)
{
    if (head.IsPacketFlag(KuvCommonHead::Compress)) {
        if (body.size() > SharedConst::MIN_PACKET_COMPRESS_SIZE)
            body = Compress(body);
        else
            head.DelPacketFlag(KuvCommonHead::Compress);
    }
    const bool isEncrypted = head.IsPacketFlag(KuvCommonHead::Encryption);
    const size_t length = isEncrypted ? (body.size() / AesCbcChain::kBlock + 1) * AesCbcChain::kBlock : body.size();
    if (length > SharedConst::MAX_BODY_LENGTH || (isEncrypted && !encryptor))
        return false;
    // Last, for a body that is encrypted must also be sent.
    if (isEncrypted)
        body = encryptor->Run(body);
    head.BodyLength = uint16_t(length);
    return true;
}

Bytes PacketPreLoader::Compress(ByteView body)
{
    ZipWriter archive(SharedConst::PACKET_COMPRESS_LEVEL);
    archive.Add("", body);
    return archive.Finish();
}
} // namespace Kuv::Net
