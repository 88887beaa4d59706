/*
 * Opens a listening port and keeps a fixed number of accepts waiting on it. Start posts them; a
 * peer that arrives turns its wait into an AcceptSession, which carries a weak link back here so
 * that its close can post the next wait. Stop only closes the socket, and the waits then end as
 * aborted.
 */
#include "net/Acceptor.h"

#include "net/AcceptSession.h"
#include "net/TcpServer.h"

namespace Kuv::Net {
Acceptor::Acceptor(CmdCategory category, int port, int acceptPoolSize)
    : Category(category)
    , _port(port)
    , _acceptPoolSize(acceptPoolSize)
{
}

bool Acceptor::Start(const std::shared_ptr<TcpServer>& server, int backlog)
{
    // Checked before the cast to uint16_t below, which would turn port 65537 into port 1.
    if (backlog < 0 || _port < 0 || _port > 65535) {
        L::O().G(LogLevel::ERROR,
            LogCollator() + NLogS(NLogS::Acceptor, ToString()) + NLogV(NLogV::Fail) + NLogO(NLogO::Listen)
                + NLogX(std::to_string(_port), std::to_string(backlog)));
        return false;
    }
    try {
        auto socket = std::make_unique<TcpSocket>();
        if (const SocketError error = socket->Listen(uint16_t(_port), backlog); error != SocketError::Success)
            throw std::runtime_error(ToText(error));
        // Read after Listen, since port 0 lets the system choose one.
        _localEndPoint = socket->LocalEndPoint();
        _socket = std::move(socket);
        _server = server;
    } catch (const std::exception& failure) {
        L::O().G(LogLevel::ERROR,
            LogCollator() + NLogS(NLogS::Acceptor, ToString()) + NLogV(failure) + NLogO(NLogO::Start, failure.what()));
        return false;
    }
    for (int i = 0; i < _acceptPoolSize; ++i) {
        if (!RegisterAcceptSession()) {
            L::O().G(LogLevel::ERROR,
                LogCollator() + NLogS(NLogS::Acceptor, ToString()) + NLogV(NLogV::RegistFail) + NLogO(NLogO::Session));
            // Closing the socket also ends the waits that were already posted.
            Stop();
            return false;
        }
    }
    L::O().G(LogLevel::INFO,
        LogCollator() + NLogS(NLogS::Acceptor, ToString()) + NLogV(NLogV::Regist)
            + NLogX("SessionCount", std::to_string(_acceptPoolSize)));
    return true;
}

void Acceptor::Stop()
{
    if (_socket)
        _socket->Close();
}

bool Acceptor::RegisterAcceptSession()
{
    // The callback holds a bare this, so the operation is given the acceptor as its owner. The
    // acceptor must belong to a shared_ptr, and Start must have set the socket.
    const auto operation = std::make_shared<SocketOperation>();
    operation->Owner = shared_from_this();
    operation->Completed = [this](const auto& completed) { AcceptCompleted(*completed); };
    return _socket->Accept(operation);
}

void Acceptor::AcceptCompleted(const SocketOperation& operation)
{
    const auto server = _server.lock();
    if (!server || operation.Error == SocketError::OperationAborted)
        return; // it was stopped
    try {
        if (operation.Error != SocketError::Success)
            throw std::runtime_error("Error accept session. (" + ToText(operation.Error) + ")");
        const auto session = std::make_shared<AcceptSession>(server, Category);
        session->AcceptHandler = weak_from_this();
        session->Accepted(operation.AcceptedSocket, operation.RemoteEndPoint);
    } catch (const std::exception& failure) {
        L::O().G(LogLevel::ERROR,
            LogCollator() + NLogS(NLogS::Acceptor, ToString()) + NLogV(failure)
                + NLogO(NLogO::AcceptComplete, failure.what()));
        // The failed accept used up its wait; without a new one the pool would shrink by one
        // place.
        RegisterAcceptSession();
    }
}
} // namespace Kuv::Net
