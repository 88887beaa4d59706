#pragma once
#include "net/AcceptSession.h"

namespace Kuv::Net {
// A link that this side opens to a server. It serves for one connection.
class ConnectSession : public AcceptSession {
public:
    ConnectSession(const std::shared_ptr<TcpServer>& server, CmdCategory category, std::string name);

    SessionType CurrentSessionType() const override { return SessionType::Connect; }
    std::string ToString() const override { return SessionName + ":" + AcceptSession::ToString(); }

    // To an address or a host's name. False when it cannot begin; the outcome comes through the server's events.
    bool BeginConnect(const std::string& remote, int port);
    // Closes it, also while it connects.
    void Abandon();

    const std::string SessionName;

private:
    void ConnectionComplete(const SocketOperation& operation);
    void TellFailure(const std::string& address);

    const Operation _connect;
    std::atomic<bool> _isLookingUp = false; // the host's name
};
} // namespace Kuv::Net
