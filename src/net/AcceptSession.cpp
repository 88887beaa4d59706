/*
 * Runs one TCP connection: received bytes pass through _recvBuffer into RecvStream, where the
 * server's OnReceive handlers find them, and packets to be sent wait in _sendStream until
 * _sendBuffer is free. One receive and one send can be pending at a time, and the completion of
 * each normally starts the next. The state goes from Idle to Connected, Disconnecting and Idle
 * again, and a compare-exchange lets a single thread win each opening or closing. _packetLock
 * keeps packets whole and in order, while _sendLock guards only the start and end of a send.
 */
#include "net/AcceptSession.h"

#include <thread>

#include "engine/basics/EnumNames.h"
#include "net/KeyGenerator.h"
#include "net/PacketPreLoader.h"
#include "net/TcpServer.h"

namespace Kuv::Net {
AcceptSession::AcceptSession(const std::shared_ptr<TcpServer>& server, CmdCategory category)
    : Category(category)
    , CSID(Common::KeyGenerator::AllocUniqueKey())
    , RecvStream(2 * server->RecvBufferSize)
    , _server(server)
    , _recvBuffer(server->RecvBufferSize)
    , _sendBuffer(server->SendBufferSize)
    , _receive(std::make_shared<SocketOperation>())
    , _send(std::make_shared<SocketOperation>())
    , _sendStream(2 * server->SendBufferSize)
{
    _receive->Buffer = _recvBuffer.data();
    // The callback holds a bare this; the Owner set in Post keeps the session alive until it runs.
    // The buffer must not be resized, since the operation keeps its address.
    _receive->Completed = [this](const Operation& operation) {
        Complete(&AcceptSession::ReceiveComplete, NLogO::ReceiveComplete, operation);
    };
    _send->Buffer = _sendBuffer.data();
    _send->Completed = [this](const Operation& operation) {
        Complete(&AcceptSession::SendComplete, NLogO::SendComplete, operation);
    };
}

AcceptSession::~AcceptSession() { Common::KeyGenerator::FreeUniqueKey(CSID); }

std::string AcceptSession::ToString() const { return std::to_string(CSID) + ":" + std::to_string(SID); }

void AcceptSession::Accepted(std::shared_ptr<TcpSocket> socket, IpEndPoint remote)
{
    _socket = std::move(socket);
    Open(NetState::Idle, remote);
}

bool AcceptSession::Open(NetState before, IpEndPoint remote)
{
    const auto server = _server.lock();
    if (!server)
        return false;
    _remoteEndPoint = remote;
    // Listed first, so that the list already has the session when others can see it as Connected;
    // a failed change of state takes it off again.
    server->ActiveSessionList.Add(shared_from_this());
    if (!_netState.compare_exchange_strong(before, NetState::Connected)) {
        server->ActiveSessionList.Del(*this);
        return false;
    }
    if (server->_isStopped) {
        Disconnect();
        return true;
    }
    server->SessionOpened(shared_from_this());
    BeginReceive();
    return true;
}

bool AcceptSession::Post(bool (TcpSocket::*start)(const Operation&), const Operation& operation)
{
    // Set before the start, as the completion may run on another thread before the call returns.
    // If the start fails, no completion comes to clear it.
    operation->Owner = shared_from_this();
    if ((_socket.get()->*start)(operation))
        return true;
    operation->Owner = nullptr;
    return false;
}

void AcceptSession::Complete(Completion completion, NLogO::K name, const Operation& operation)
{
    // Cleared before the completion runs, because that may post the same operation again and set a
    // new Owner.
    operation->Owner = nullptr; // the caller keeps this session
    try {
        (this->*completion)(*operation);
    } catch (const std::exception& failure) {
        L::O().G(name == NLogO::ReceiveComplete ? LogLevel::WARNING : LogLevel::ERROR,
            LogCollator() + NLogS(NLogS::Session, ToString()) + NLogV(failure) + NLogO(name, failure.what())
                + NLogX("LastOperation", EnumName(operation->LastOperation)));
        Disconnect(operation.get());
    }
}

void AcceptSession::BeginReceive()
{
    if (State() != NetState::Connected)
        return;
    // No more than the stream can take: a packet that fits into it must do so wherever the receives cut it.
    const size_t room = RecvStream.Capacity() - RecvStream.ReadableData();
    if (room == 0)
        return CloseFull();
    _receive->Count = std::min(room, _recvBuffer.size());
    if (!Post(&TcpSocket::Receive, _receive))
        Disconnect();
}

void AcceptSession::ReceiveComplete(const SocketOperation& operation)
{
    const auto server = _server.lock();
    if (operation.Error != SocketError::Success || operation.BytesTransferred == 0 || !server) {
        LogEnd(LogLevel::INFO, LogCollator() + NLogV(NLogV::Disconnect, ToText(operation.Error)), operation);
        return Disconnect(&operation);
    }
    RecvStream.Write({ _recvBuffer.data(), operation.BytesTransferred });
    server->OnReceive.Raise(0, shared_from_this());
    if (!server->HoldsBack(shared_from_this()))
        BeginReceive();
}

bool AcceptSession::Send(KuvCommonHead& head, Bytes body)
{
    bool isWritten;
    {
        // Encryption, numbering and queueing share one lock, so packets of several threads enter
        // the stream in the order of their Seq, with head and body together. Load comes first: a
        // packet it refuses uses up no number.
        const std::lock_guard lock(_packetLock);
        if (State() != NetState::Connected || !PacketPreLoader::Load(head, body, _encryptor ? &*_encryptor : nullptr))
            return false;
        head.Seq = uint16_t(_sendSeq.Next(1, 65535));
        // If the head fits but the body doesn't, half a packet is left in the stream, so the
        // connection can't go on.
        isWritten = Put(head.GetBytes()) && Put(body);
    }
    // Outside the lock: whoever hears of the end may be waiting for it.
    if (!isWritten)
        CloseFull();
    return isWritten && BeginSend();
}

// Waits a moment for room.
bool AcceptSession::Put(ByteView bytes)
{
    // Three tries with two waits of 1 ms. The caller's _packetLock stays held, but SendComplete
    // needs only _sendLock, so room can still appear.
    for (int tries = 0; !_sendStream.Write(bytes); ++tries) {
        if (tries == 2)
            return false;
        BeginSend();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return true;
}

// A peer that takes nothing, or sends a packet that never fits, is disconnected.
void AcceptSession::CloseFull()
{
    L::O().G(LogLevel::INFO,
        LogCollator() + NLogS(NLogS::Session, ToString()) + NLogV(NLogV::Full) + NLogX("MemoryStreamEx buffer"));
    Disconnect();
}

bool AcceptSession::BeginSend()
{
    {
        const std::lock_guard lock(_sendLock);
        // Data queued during a send isn't forgotten: SendComplete clears the flag and comes back
        // here.
        if (_isWhileSend || _sendStream.ReadableData() == 0)
            return true;
        _isWhileSend = true;
    }
    _send->Count = _sendStream.Read(_sendBuffer);
    return Post(&TcpSocket::Send, _send);
}

void AcceptSession::SendComplete(const SocketOperation& operation)
{
    if (operation.Error != SocketError::Success) {
        LogEnd(LogLevel::INFO, LogCollator() + NLogV(NLogV::Disconnect, ToText(operation.Error)), operation);
        return Disconnect(&operation);
    }
    {
        const std::lock_guard lock(_sendLock);
        _isWhileSend = false;
    }
    if (!BeginSend())
        Disconnect();
}

void AcceptSession::Disconnect(const SocketOperation* operation)
{
    NetState connected = NetState::Connected;
    // A failed receive and a failed send may both arrive; the first gets through and the other
    // returns.
    if (!_netState.compare_exchange_strong(connected, NetState::Disconnecting))
        return;
    if (operation)
        LogCause(*operation);
    _socket->Shutdown();
    _socket->Close();
    if (const auto server = _server.lock())
        server->SessionClosed(shared_from_this());
    // Last, so that an Open from Idle can't succeed before the server has heard of the end.
    _netState = NetState::Idle;
}

void AcceptSession::LogCause(const SocketOperation& operation) const
{
    const SocketError error = operation.Error;
    const std::string name = ToText(error);
    // Closing the socket on this side ends pending operations with such errors, so they are no
    // cause for a warning.
    if (error == SocketError::Success || error == SocketError::OperationAborted || error == SocketError::Interrupted
        || error == SocketError::NotSocket)
        LogEnd(LogLevel::DEBUG, LogCollator() + NLogV(NLogV::Disconnect, name), operation);
    else
        LogEnd(
            LogLevel::WARNING, LogCollator() + NLogV(NLogV::Error) + NLogV(NLogV::UnusualDisconnect, name), operation);
}

void AcceptSession::LogEnd(LogLevel level, const LogCollator& verbs, const SocketOperation& operation) const
{
    L::O().G(level,
        verbs + NLogS(NLogS::Session, ToString()) + NLogO(NLogO::Address, _remoteEndPoint.ToText())
            + NLogX("LastOperation", EnumName(operation.LastOperation)));
}

void AcceptSession::InitSequence(uint16_t a, uint16_t b)
{
    // 16 digits each, as the servers do it.
    const auto digits = [](uint16_t number) {
        // A uint16_t has at most 5 digits, so there is room to fill: 1234 becomes twelve zeros and
        // 1234.
        const std::string text = std::to_string(number);
        return std::string(AesCbcChain::kBlock - text.size(), '0') + text;
    };
    const std::string key = digits(a), vector = digits(b);
    const bool isClient = CurrentSessionType() == SessionType::Connect;
    // The two ends swap the counters, so that each expects what the other sends; key and vector
    // are the same for both directions.
    _recvSeq.Init(isClient ? b : a);
    _decryptor.emplace(AesCbcChain::Direction::Decrypt, AsBytes(key), AsBytes(vector));

    const std::lock_guard lock(_packetLock);
    _sendSeq.Init(isClient ? a : b);
    _encryptor.emplace(AesCbcChain::Direction::Encrypt, AsBytes(key), AsBytes(vector));
}
} // namespace Kuv::Net
