#pragma once
#include <atomic>
#include <mutex>
#include <optional>

#include "engine/codec/AesCbcChain.h"
#include "engine/net/TcpSocket.h"
#include "net/CmdCategory.h"
#include "net/KuvCommonHead.h"
#include "net/MemoryStreamEx.h"
#include "net/NetLog.h"
#include "net/Well512Random.h"

namespace Kuv::Net {
class Acceptor;
class TcpServer;

enum class SessionType { Accept, Connect };
enum class NetState { Idle, Connecting, Connected, Disconnecting };

// One TCP connection of a TcpServer, here one that it accepted. What arrives is put into RecvStream on an I/O thread
// and the server's OnReceive is raised there, before the next receive begins.
class AcceptSession : public SocketOwner, public std::enable_shared_from_this<AcceptSession> {
public:
    AcceptSession(const std::shared_ptr<TcpServer>& server, CmdCategory category);
    ~AcceptSession() override;

    virtual SessionType CurrentSessionType() const { return SessionType::Accept; }
    // Key and id, "2:7", as the log names the session.
    virtual std::string ToString() const;
    NetState State() const { return _netState; }
    IpEndPoint RemoteEndPoint() const { return _remoteEndPoint; }

    // Begins with the connection that a peer has opened.
    void Accepted(std::shared_ptr<TcpSocket> socket, IpEndPoint remote);
    // Codes the body as the head's flags say, completes the head and sends both. False when they cannot go out.
    bool Send(KuvCommonHead& head, Bytes body);
    // Closes the connection once it is made. The operation is the one that failed, if any.
    void Disconnect(const SocketOperation* operation = nullptr);

    // The next one, after the server has held the session back.
    void BeginReceive();

    // Begins both sequences and cipher chains anew, from the two numbers of the server's handshake.
    void InitSequence(uint16_t a, uint16_t b);
    // What the next received packet must carry.
    uint16_t GetRecvSeq() { return uint16_t(_recvSeq.Next(1, 65535)); }
    AesCbcChain* GetDecryptor() { return _decryptor ? &*_decryptor : nullptr; }

    const CmdCategory Category;
    const int16_t CSID;
    std::atomic<uint32_t> SID = 0; // its id in the server's list, once it is connected
    Common::MemoryStreamEx RecvStream;
    std::weak_ptr<Acceptor> AcceptHandler; // takes the next peer when this session closes

protected:
    using Operation = std::shared_ptr<SocketOperation>;
    using Completion = void (AcceptSession::*)(const SocketOperation& operation);

    // Keeps the session alive until the operation is complete. False when the socket is closed.
    bool Post(bool (TcpSocket::*start)(const Operation&), const Operation& operation);
    // What a completed operation leads to. A failure in it closes the session.
    void Complete(Completion completion, NLogO::K name, const Operation& operation);
    // Lists the connection, tells the server and begins to receive. False when it was given up meanwhile.
    bool Open(NetState before, IpEndPoint remote);

    const std::weak_ptr<TcpServer> _server;
    std::shared_ptr<TcpSocket> _socket;
    std::atomic<NetState> _netState = NetState::Idle;

private:
    void ReceiveComplete(const SocketOperation& operation);
    bool Put(ByteView bytes);
    bool BeginSend();
    void SendComplete(const SocketOperation& operation);
    void LogEnd(LogLevel level, const LogCollator& verbs, const SocketOperation& operation) const;
    void LogCause(const SocketOperation& operation) const;
    void CloseFull();

    IpEndPoint _remoteEndPoint;
    Bytes _recvBuffer, _sendBuffer;
    Operation _receive, _send;

    // Used by the thread that receives.
    Common::Well512Random _recvSeq { 0 };
    std::optional<AesCbcChain> _decryptor;

    std::mutex _packetLock; // one packet after the other is numbered, encrypted and put into the stream
    Common::Well512Random _sendSeq { 0 };
    std::optional<AesCbcChain> _encryptor;
    Common::MemoryStreamEx _sendStream;

    std::mutex _sendLock;
    bool _isWhileSend = false;
};
} // namespace Kuv::Net
