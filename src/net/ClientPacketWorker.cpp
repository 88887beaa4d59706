#include "net/ClientPacketWorker.h"

#include "engine/basics/Numbers.h"
#include "engine/basics/Text.h"
#include "engine/basics/TypeName.h"
#include "net/CommandTable.h"
#include "net/PacketPostLoader.h"

namespace Kuv::Net {
namespace {
void Log(const AcceptSession& session, const KuvCommonHead& head, const LogCollator& words)
{
    L::O().G(LogLevel::ERROR,
        words + NLogS(NLogS::NetCommand, NetCommand::ToString(head, session.SID))
            + NLogO(NLogO::Session, session.ToString()));
}

void Log(const AcceptSession& session, const std::exception& failure)
{
    L::O().G(LogLevel::ERROR,
        LogCollator() + NLogS(NLogS::NetCommand, TypeName(typeid(ClientPacketWorker))) + NLogV(failure)
            + NLogO(NLogO::Session, session.ToString()) + NLogX(failure.what()) + NLogX("StackTrace", ""));
}
} // namespace

ClientPacketWorker::ClientPacketWorker(int commandQueueSize)
    : _commandPool(
        commandQueueSize, [] { return std::make_unique<NetCommand>(); }, LoadingMode::LazyExpanding)
{
}

void ClientPacketWorker::RecvWork(const std::shared_ptr<AcceptSession>& session)
{
    while (session->RecvStream.ReadableData() >= SharedConst::MAX_PACKET_HEADER_TOTAL_SIZE && TakePacket(session)) { }
}

// False when there is nothing more to take, now or ever.
bool ClientPacketWorker::TakePacket(const std::shared_ptr<AcceptSession>& session)
{
    KuvCommonHead::Wire bytes;
    session->RecvStream.Read(bytes);
    const KuvCommonHead head(bytes);
    if (head.BodyLength > SharedConst::MAX_BODY_LENGTH) {
        Log(*session, head, LogCollator() + NLogV(NLogV::Error, "Invalid body length"));
        OnError.Raise(int(NetError::PacketWorkerExecuteException), session);
        session->Disconnect();
        return false;
    }
    if (session->RecvStream.ReadableData() < head.BodyLength) {
        session->RecvStream.ReadBackSeek(bytes.size());
        return false;
    }
    if (head.Command == 0)
        return PacketSequInitRecv(session, head);
    if (session->GetRecvSeq() != head.Seq) {
        Log(*session, head, LogCollator() + NLogV(NLogV::Error, "Invalid Packet Sequence"));
        session->Disconnect();
        return false;
    }
    try {
        TakeCommand(session, head);
        return true;
    } catch (const UnpackError& failure) {
        Log(*session, failure);
        OnError.Raise(int(NetError::Unkown), session);
        return true;
    } catch (const BadBodyError&) {
        Log(*session, head, LogCollator() + NLogV(NLogV::Invalid) + NLogX("PostLoading"));
    } catch (const std::exception& failure) {
        Log(*session, failure);
        OnError.Raise(int(NetError::Unkown), session);
    }
    session->Disconnect();
    return false;
}

void ClientPacketWorker::TakeCommand(const std::shared_ptr<AcceptSession>& session, const KuvCommonHead& head)
{
    // Bodies that nobody wants are decoded, too: the cipher chains the next one to them.
    KuvCommonHead plain = head;
    Bytes body = PacketPostLoader::Load(plain, session->RecvStream, session->GetDecryptor(), _bodyPool);
    auto functor = CommandTable::CommandTable_().TryGetValue(session->Category, head.Command);
    if (!functor) {
        Log(*session, head, LogCollator() + NLogV(NLogV::Error, "Invalid Packet command"));
        OnError.Raise(int(NetError::NotExistCmdInTable), session);
    }
    if (!functor || !IsWorking)
        return _bodyPool.Release(std::move(body), plain.BodyLength);

    auto command = AcquireCommand();
    command->Unique = session->SID;
    command->Header = plain;
    command->Param = std::move(body);
    command->Functor = std::move(*functor);
    _recvCommandQueue.Enqueue(std::move(command));
}

// The pools are left to the socket threads, which would otherwise wait for the main thread all the time.
std::unique_ptr<NetCommand> ClientPacketWorker::AcquireCommand()
{
    while (auto used = _usedCommandQueue.TryDequeue()) {
        _bodyPool.Release(std::move((*used)->Param), (*used)->Header.BodyLength);
        _commandPool.Release(std::move(*used));
    }
    return _commandPool.Acquire();
}

// The server's first packet: two numbers, as "17|4711".
bool ClientPacketWorker::PacketSequInitRecv(const std::shared_ptr<AcceptSession>& session, const KuvCommonHead& head)
{
    std::array<char, 1024> buffer;
    if (head.BodyLength > buffer.size()) {
        Log(*session, head, LogCollator() + NLogV(NLogV::Error, "Invalid body length"));
        session->Disconnect();
        return false;
    }
    session->RecvStream.Read({ reinterpret_cast<uint8_t*>(buffer.data()), head.BodyLength });
    const std::string_view whole(buffer.data(), head.BodyLength);
    const std::string_view text = Trim(whole.substr(0, whole.find('\0')));
    const auto parts = SplitKeepingEmpty(text, "|");
    const auto a = ParseNumber<uint16_t>(parts.front()), b = ParseNumber<uint16_t>(parts.back());
    if (parts.size() == 2 && a && b) {
        session->InitSequence(*a, *b);
        OnApprove.Raise(0, session);
    } else {
        L::O().G(LogLevel::ERROR,
            LogCollator() + NLogS(NLogS::PacketHeader) + NLogV(NLogV::Fail, "Packet Sequence Init Fail")
                + NLogO(NLogO::Session, session->ToString()) + NLogX("seq", std::string(text)));
    }
    return true;
}

bool ClientPacketWorker::MoveFrame()
{
    auto next = _recvCommandQueue.TryDequeue();
    if (!next)
        return false;
    std::unique_ptr<NetCommand>& command = *next;
    try {
        command->Functor(*command);
    } catch (...) {
        _usedCommandQueue.Enqueue(std::move(command));
        throw;
    }
    _usedCommandQueue.Enqueue(std::move(command));
    return true;
}
} // namespace Kuv::Net
