#pragma once
#include <memory>
#include <string>

#include "engine/net/TcpSocket.h"
#include "net/CmdCategory.h"

namespace Kuv::Net {
class TcpServer;

// Listens on a port, on every local address. So many sessions, waiting and connected together, exist at a time: one
// that closes makes room for the next.
class Acceptor : public SocketOwner, public std::enable_shared_from_this<Acceptor> {
public:
    Acceptor(CmdCategory category, int port, int acceptPoolSize);

    bool Start(const std::shared_ptr<TcpServer>& server, int backlog);
    void Stop();
    // Waits for one more peer.
    bool RegisterAcceptSession();

    std::string ToString() const { return _socket ? _localEndPoint.ToText() : ""; }
    uint16_t ListenPort() const { return _localEndPoint.Port; } // the one chosen, when 0 was asked for
    const CmdCategory Category;

private:
    void AcceptCompleted(const SocketOperation& operation);

    const int _port, _acceptPoolSize;
    std::weak_ptr<TcpServer> _server;
    std::unique_ptr<TcpSocket> _socket;
    IpEndPoint _localEndPoint;
};
} // namespace Kuv::Net
