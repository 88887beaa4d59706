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
    // Takes up the link that another session has lost.
    bool Reconnect(const ConnectSession& lost);
    // Closes it for good, also while it connects or waits for the next try.
    void Abandon();

    const std::string SessionName;

    // After a failure or a loss a new session takes the link up again.
    std::atomic<bool> Reconnectable = false;
    int ReconnectInteval = 0; // milliseconds before each try
    int MaxReconnectCount = 0; // tries in a row; without end below 1
    int CurReconnectCount = 0; // since the last success
    bool IsReconnectable() const;

private:
    void ConnectionComplete(const SocketOperation& operation);
    void TellFailure(const std::string& address);

    const Operation _connect;
    std::string _remote; // as asked for until it is looked up, then the address
    int _port = 0;
    std::atomic<bool> _isLookingUp = false; // the host's name
};
} // namespace Kuv::Net
