/*
 * Turns a session's byte stream into batches of commands on the receiving thread and runs them one
 * by one in MoveFrame. RecvWork cuts packets until the stream holds no whole one, and TakePacket
 * checks each head before TakeCommand decodes the body and finds its handler. Full batches pass
 * through a queue, and used ones return to a pool with their storage. Command 0 is the handshake,
 * which starts the sequence numbers and is handled at once instead of being queued.
 */
#include "net/ClientPacketWorker.h"

#include "engine/basics/Numbers.h"
#include "engine/basics/Text.h"
#include "engine/basics/TypeName.h"
#include "engine/core/Clock.h"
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
    : _batches(
        commandQueueSize, [] { return std::make_unique<Batch>(); }, LoadingMode::LazyExpanding)
{
}

void ClientPacketWorker::RecvWork(const std::shared_ptr<AcceptSession>& session)
{
    static constexpr size_t kMost = 256; // commands of a batch
    std::unique_ptr<Batch> batch = _batches.Acquire();
    ++_waiting; // whatever comes: a closed session without waiting commands is over
    const auto handOver = [&] {
        // Counted before the batch can be seen by MoveFrame, whose decrement could otherwise take
        // the unsigned count below zero.
        _waiting += batch->Count;
        _received.Enqueue(std::move(batch));
    };
    auto outcome = Outcome::Taken;
    try {
        while (outcome == Outcome::Taken
            && session->RecvStream.ReadableData() >= SharedConst::MAX_PACKET_HEADER_TOTAL_SIZE) {
            // With 600 small packets at once, two batches of 256 leave during the loop and the
            // last 88 after it.
            if (batch->Count == kMost) {
                handOver();
                batch = _batches.Acquire();
            }
            outcome = TakePacket(session, *batch);
        }
    } catch (const std::exception& failure) {
        Log(*session, failure);
        OnError.Raise(int(NetError::Unkown), session);
        outcome = Outcome::Broken;
    }
    // This also happens after a broken packet: the commands that came before it still run.
    if (batch->Count > 0)
        handOver();
    else
        GiveBack(std::move(batch));
    --_waiting;
    if (outcome == Outcome::Broken)
        session->Disconnect();
}

ClientPacketWorker::Outcome ClientPacketWorker::TakePacket(const std::shared_ptr<AcceptSession>& session, Batch& batch)
{
    KuvCommonHead::Wire bytes;
    session->RecvStream.Read(bytes);
    const KuvCommonHead head(bytes);
    // Checked before waiting for the body, or a senseless length would keep the session waiting
    // for bytes that never come.
    if (head.BodyLength > SharedConst::MAX_BODY_LENGTH) {
        Log(*session, head, LogCollator() + NLogV(NLogV::Error, "Invalid body length"));
        OnError.Raise(int(NetError::PacketWorkerExecuteException), session);
        return Outcome::Broken;
    }
    if (session->RecvStream.ReadableData() < head.BodyLength) {
        // The head goes back into the stream and is read again when more has arrived. Nothing else
        // may have changed by then, so the sequence number is drawn only further down.
        session->RecvStream.ReadBackSeek(bytes.size());
        return Outcome::Incomplete;
    }
    if (head.Command == 0)
        return PacketSequInitRecv(session, head);
    // Each call moves the generator on, so it must happen exactly once for a whole packet, and not
    // for the handshake, which comes before the numbers are agreed.
    if (session->GetRecvSeq() != head.Seq) {
        Log(*session, head, LogCollator() + NLogV(NLogV::Error, "Invalid Packet Sequence"));
        return Outcome::Broken;
    }
    try {
        TakeCommand(session, head, batch);
        return Outcome::Taken;
    } catch (const UnpackError& failure) {
        // A body that cannot be unpacked costs only this packet. One that cannot be decoded ends
        // the connection below.
        Log(*session, failure);
        OnError.Raise(int(NetError::Unkown), session);
        return Outcome::Taken;
    } catch (const BadBodyError&) {
        Log(*session, head, LogCollator() + NLogV(NLogV::Invalid) + NLogX("PostLoading"));
        return Outcome::Broken;
    }
}

void ClientPacketWorker::TakeCommand(
    const std::shared_ptr<AcceptSession>& session, const KuvCommonHead& head, Batch& batch)
{
    // Slots from earlier use are filled again; the vector grows only when this batch gets fuller
    // than ever before.
    if (batch.Count == batch.Commands.size())
        batch.Commands.emplace_back();
    NetCommand& command = batch.Commands[batch.Count];
    command.Header = head;
    // Bodies that nobody wants are decoded, too: the cipher chains the next one to them.
    PacketPostLoader::Load(command.Header, session->RecvStream, session->GetDecryptor(), command.Param);
    auto functor = CommandTable::CommandTable_().TryGetValue(session->Category, head.Command);
    if (!functor) {
        Log(*session, head, LogCollator() + NLogV(NLogV::Error, "Invalid Packet command"));
        OnError.Raise(int(NetError::NotExistCmdInTable), session);
    } else if (IsWorking) {
        command.Unique = session->SID;
        command.ReceivedAt = Clock::RealTime();
        command.Functor = std::move(*functor);
        // Raised last. When the body fails, the handler is unknown or the worker is off, the slot
        // stays uncounted and the next packet overwrites it.
        ++batch.Count;
    }
}

// The server's first packet: two numbers, as "17|4711".
ClientPacketWorker::Outcome ClientPacketWorker::PacketSequInitRecv(
    const std::shared_ptr<AcceptSession>& session, const KuvCommonHead& head)
{
    std::array<char, 1024> buffer;
    if (head.BodyLength > buffer.size()) {
        Log(*session, head, LogCollator() + NLogV(NLogV::Error, "Invalid body length"));
        return Outcome::Broken;
    }
    session->RecvStream.Read({ reinterpret_cast<uint8_t*>(buffer.data()), head.BodyLength });
    const std::string_view whole(buffer.data(), head.BodyLength);
    // The text ends at the first zero byte, or with the body if there is none.
    const std::string_view text = Trim(whole.substr(0, whole.find('\0')));
    const auto parts = SplitKeepingEmpty(text, "|");
    const auto a = ParseNumber<uint16_t>(parts.front()), b = ParseNumber<uint16_t>(parts.back());
    // The count matters: for "17" alone front and back are the same part, and "1|2|3" would pass
    // with 1 and 3.
    if (parts.size() == 2 && a && b) {
        // Must come before OnApprove, whose listeners may send at once and need the new sequence.
        session->InitSequence(*a, *b);
        OnApprove.Raise(0, session);
    } else {
        L::O().G(LogLevel::ERROR,
            LogCollator() + NLogS(NLogS::PacketHeader) + NLogV(NLogV::Fail, "Packet Sequence Init Fail")
                + NLogO(NLogO::Session, session->ToString()) + NLogX("seq", std::string(text)));
    }
    return Outcome::Taken;
}

bool ClientPacketWorker::MoveFrame()
{
    // A finished batch is given back only on the next call, because its last handler was still
    // using a command inside it. A handler that called MoveFrame could lose its own command this
    // way.
    if (_current && _current->Next == _current->Count)
        GiveBack(std::move(_current));
    if (!_current) {
        auto next = _received.TryDequeue();
        if (!next)
            return false;
        _current = std::move(*next);
    }
    // Next moves on before the handler runs, so a command whose handler throws is not run a second
    // time.
    const NetCommand& command = _current->Commands[_current->Next++];
    --_waiting;
    command.Functor(command);
    return true;
}

void ClientPacketWorker::GiveBack(std::unique_ptr<Batch> batch)
{
    // The commands themselves stay in the vector, with what they hold, until they are overwritten.
    batch->Count = batch->Next = 0;
    _batches.Release(std::move(batch));
}
} // namespace Kuv::Net
