/*
 * Opens an outgoing link in two steps, first looking up the host and then connecting the socket.
 * Failures in either step reach the server through TellFailure, while a bad port is only logged
 * and returned as false. Reconnect copies the settings of a lost session into this fresh one. The
 * flag _isLookingUp decides whether the lookup's callback or Abandon ends the first step.
 */
#include "net/ConnectSession.h"

#include "engine/basics/EnumNames.h"
#include "engine/net/Resolve.h"
#include "net/TcpServer.h"

namespace Kuv::Net {
ConnectSession::ConnectSession(const std::shared_ptr<TcpServer>& server, CmdCategory category, std::string name)
    : AcceptSession(server, category)
    , SessionName(std::move(name))
    , _connect(std::make_shared<SocketOperation>())
{
    _socket = std::make_shared<TcpSocket>();
    _connect->Completed = [this](const Operation& operation) {
        // The cast to a base member pointer holds because this object really is a ConnectSession.
        Complete(static_cast<Completion>(&ConnectSession::ConnectionComplete), NLogO::ConnectComplete, operation);
    };
}

bool ConnectSession::BeginConnect(const std::string& remote, int port)
{
    // Holding self here and in the lookup's callback keeps the session alive while no socket
    // operation does so yet.
    const auto fail = [this, self = shared_from_this(), server = remote + ":" + std::to_string(port)](
                          const std::exception& failure) {
        _netState = NetState::Idle;
        L::O().G(LogLevel::ERROR,
            LogCollator() + NLogS(NLogS::Session, ToString()) + NLogV(failure)
                + NLogO(NLogO::BeginConncet, failure.what()) + NLogO(NLogO::Server, server));
    };
    if (port < 0 || port > 65535) {
        fail(std::out_of_range("no such port"));
        return false;
    }
    _remote = remote;
    _port = port;
    _netState = NetState::Connecting;
    // Set before Resolve, so that even an immediate callback finds it true.
    _isLookingUp = true;
    Resolve(remote, [this, self = shared_from_this(), fail, remote, port](const ResolvedHost& host) {
        // Whoever swaps out the true goes on, so the callback and Abandon cannot both do so.
        if (!_isLookingUp.exchange(false))
            return; // abandoned
        try {
            if (!host.Address)
                throw std::runtime_error(host.Error);
            _connect->RemoteEndPoint = { *host.Address, uint16_t(port) };
            // A later Reconnect then starts from the address found, not from the name.
            _remote = _connect->RemoteEndPoint.AddressText();
            if (!Post(&TcpSocket::Connect, _connect))
                throw std::runtime_error("the socket is closed");
        } catch (const std::exception& failure) {
            fail(failure);
            TellFailure(remote);
        }
    });
    return true;
}

bool ConnectSession::Reconnect(const ConnectSession& lost)
{
    Reconnectable = lost.Reconnectable.load();
    ReconnectInteval = lost.ReconnectInteval;
    MaxReconnectCount = lost.MaxReconnectCount;
    // ConnectionComplete sets this to 0 on success, so only failures in a row add up.
    CurReconnectCount = lost.CurReconnectCount + 1;
    return BeginConnect(lost._remote, lost._port);
}

void ConnectSession::TellFailure(const std::string& address)
{
    if (const auto server = _server.lock())
        server->ConnectFailed(std::static_pointer_cast<ConnectSession>(shared_from_this()), address);
}

void ConnectSession::ConnectionComplete(const SocketOperation& operation)
{
    if (operation.Error == SocketError::Success) {
        CurReconnectCount = 0;
        // If the link was given up meanwhile, Open returns false and the rest treats it as a
        // failed connect, though the error is Success.
        if (Open(NetState::Connecting, operation.RemoteEndPoint))
            return;
    }
    const SocketError error = operation.Error;
    const bool isUsual = error == SocketError::ConnectionRefused || error == SocketError::NetworkUnreachable
        || error == SocketError::HostUnreachable;
    const std::string address = operation.RemoteEndPoint.ToText();
    L::O().G(isUsual ? LogLevel::DEBUG : LogLevel::INFO,
        LogCollator() + NLogS(NLogS::Session, ToString()) + NLogV(NLogV::ConnectFail, ToText(error))
            + NLogO(NLogO::Address, address) + NLogX("LastOperation", EnumName(operation.LastOperation)));
    _netState = NetState::Idle;
    TellFailure(address);
}

bool ConnectSession::IsReconnectable() const
{
    // With a maximum of 3, counts 0, 1 and 2 allow another try and 3 does not.
    return Reconnectable && ReconnectInteval > 0 && (MaxReconnectCount < 1 || CurReconnectCount < MaxReconnectCount);
}

void ConnectSession::Abandon()
{
    // Cleared first, so that the failure caused by closing the socket does not start another try.
    Reconnectable = false;
    NetState connecting = NetState::Connecting;
    if (!_netState.compare_exchange_strong(connecting, NetState::Disconnecting))
        return Disconnect();
    _socket->Close(); // which completes the connect, if that has begun
    // During the lookup no connect is under way to report the end, so the state is reset here.
    if (_isLookingUp.exchange(false))
        _netState = NetState::Idle;
}
} // namespace Kuv::Net
