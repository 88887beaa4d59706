#pragma once
#include "engine/net/SocketOperation.h"

class OpenSocket;

// A TCP connection over IPv4, or a port that listens. Every function may be called from any thread.
//
// Connect, Receive, Send and Accept return at once; the record's callback runs later on an I/O thread. They return
// false, and nothing follows, when the socket is closed. One receive and one send may be under way at a time.
class TcpSocket {
public:
    TcpSocket(); // throws std::system_error when the system has no more sockets
    explicit TcpSocket(std::shared_ptr<OpenSocket> accepted);
    ~TcpSocket(); // closes
    TcpSocket(const TcpSocket&) = delete;
    TcpSocket& operator=(const TcpSocket&) = delete;

    [[nodiscard]] bool Connect(const std::shared_ptr<SocketOperation>& operation); // to its RemoteEndPoint
    // Brings at least 1 byte, or none with the error Success when the peer has closed in order.
    [[nodiscard]] bool Receive(const std::shared_ptr<SocketOperation>& operation);
    // Complete when the whole chunk is out.
    [[nodiscard]] bool Send(const std::shared_ptr<SocketOperation>& operation);

    // Listens on every local address; port 0 takes a free one.
    SocketError Listen(uint16_t port, int backlog);
    [[nodiscard]] bool Accept(const std::shared_ptr<SocketOperation>& operation);
    IpEndPoint LocalEndPoint() const;

    // Both may come twice and with operations under way. Close completes these with OperationAborted.
    void Shutdown();
    void Close();

private:
    const std::shared_ptr<OpenSocket> _socket;
};
