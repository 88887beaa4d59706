/*
 * Undoes on receipt what PacketPreLoader did on sending, in the reverse order: decrypt, then
 * unpack. The whole body must already be in the stream, for it is read in one go and a short read
 * is not noticed. Failures are sorted into two types, which tell the caller whether the session
 * can go on.
 */
#include "net/PacketPostLoader.h"

#include "engine/codec/ZipReader.h"

namespace Kuv::Net {
void PacketPostLoader::Load(KuvCommonHead& head, Common::MemoryStreamEx& stream, AesCbcChain* decryptor, Bytes& body)
{
    if (!(head.PacketFlag & KuvCommonHead::CompEncry)) {
        body.resize(head.BodyLength);
        stream.Read(body);
        return;
    }

    // Scratch space that each thread keeps from packet to packet, so that no coded body needs an
    // allocation of its own.
    thread_local Bytes coded(SharedConst::MAX_BODY_LENGTH + AesCbcChain::kBlock);
    size_t length = stream.Read({ coded.data(), head.BodyLength });
    if (head.IsPacketFlag(KuvCommonHead::Encryption)) {
        if (!decryptor)
            throw BadBodyError("an encrypted body before the handshake");
        // Decrypts in place; from here on, length is that of the decrypted bytes.
        length = decryptor->Run({ coded.data(), length }, coded.data());
    }
    if (head.IsPacketFlag(KuvCommonHead::Compress))
        Uncompress({ coded.data(), length }, body);
    else
        body.assign(coded.data(), coded.data() + length);
    // NetCommand::Body() takes its length from the head, so it has to be the plain one by now.
    head.BodyLength = uint16_t(body.size());
}

void PacketPostLoader::Uncompress(ByteView archive, Bytes& body)
{
    try {
        thread_local ZipReader reader;
        reader.Open(archive);
        if (reader.Entries().empty())
            throw std::runtime_error("an archive without a body");
        const ZipReader::Entry& entry = reader.Entries().back();
        // Checked before the resize, so that a size the entry merely claims cannot cause a huge
        // allocation.
        if (entry.Size > SharedConst::MAX_UNPACKED_LENGTH)
            throw BadBodyError("a body is longer than a head can say");
        body.resize(entry.Size);
        reader.Read(entry, body);
    } catch (const BadBodyError&) {
        // BadBodyError is a std::exception too; without this clause the last one would turn it
        // into an UnpackError. The length_error clause stands before the last one for the same
        // reason.
        throw;
    } catch (const std::length_error& failure) {
        throw BadBodyError(failure.what());
    } catch (const std::exception& failure) {
        throw UnpackError(failure.what());
    }
}
} // namespace Kuv::Net
