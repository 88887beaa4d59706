#include "net/PacketPostLoader.h"

#include <algorithm>

#include "engine/codec/ZipReader.h"

namespace Kuv::Net {
Bytes PacketPostLoader::Load(
    KuvCommonHead& head, Common::MemoryStreamEx& stream, AesCbcChain* decryptor, BodyPool& bodies)
{
    if (!(head.PacketFlag & KuvCommonHead::CompEncry)) {
        Bytes body = bodies.Acquire(head.BodyLength);
        stream.Read({ body.data(), head.BodyLength });
        return body;
    }

    thread_local Bytes coded(SharedConst::MAX_BODY_LENGTH + AesCbcChain::kBlock);
    size_t length = stream.Read({ coded.data(), head.BodyLength });
    if (head.IsPacketFlag(KuvCommonHead::Encryption)) {
        if (!decryptor)
            throw BadBodyError("an encrypted body before the handshake");
        length = decryptor->Run({ coded.data(), length }, coded.data());
        head.BodyLength = uint16_t(length);
    }
    if (head.IsPacketFlag(KuvCommonHead::Compress))
        return Uncompress(head, { coded.data(), length }, bodies);
    Bytes body = bodies.Acquire(length);
    std::copy_n(coded.begin(), length, body.begin());
    return body;
}

Bytes PacketPostLoader::Uncompress(KuvCommonHead& head, ByteView archive, BodyPool& bodies)
{
    try {
        thread_local ZipReader reader;
        reader.Open(archive);
        if (reader.Entries().empty())
            throw std::runtime_error("an archive without a body");
        const ZipReader::Entry& entry = reader.Entries().back();
        if (entry.Size > SharedConst::MAX_UNPACKED_LENGTH)
            throw BadBodyError("a body is longer than a head can say");
        Bytes body = bodies.Acquire(entry.Size);
        reader.Read(entry, { body.data(), entry.Size });
        head.BodyLength = uint16_t(entry.Size);
        return body;
    } catch (const BadBodyError&) {
        throw;
    } catch (const std::length_error& failure) {
        throw BadBodyError(failure.what());
    } catch (const std::exception& failure) {
        throw UnpackError(failure.what());
    }
}
} // namespace Kuv::Net
