/*
 * Runs TCP links in both directions, dialling out through ConnectSession and taking links in
 * through acceptors, and tells listeners by events. Sessions report back on their own:
 * SessionOpened raises OnConnect or OnAccept, while SessionClosed and ConnectFailed raise
 * OnDisconnect and then, for a reconnectable link, arrange a new try. That try goes from
 * RegisterConnectWaitHandler through a timer to Reconnect. Stop sets _isStopped, which both of
 * these check, so that a closed link is not taken up again.
 */
#include "net/TcpServer.h"

#include "engine/basics/EnumNames.h"
#include "engine/basics/TypeName.h"
#include "engine/net/IoThreads.h"
#include "net/KuvPacket.h"

namespace Kuv::Net {
// Only records the first acceptor; nothing listens before Start. The buffer sizes must not be
// negative, since the cast to size_t would turn -1 into the largest value.
TcpServer::TcpServer(CmdCategory category, int port, int sessionPoolSize, int sendBufSize, int recvBufSize)
    : SendBufferSize(size_t(sendBufSize))
    , RecvBufferSize(size_t(recvBufSize))
{
    AddAcceptor(category, port, sessionPoolSize);
}

TcpServer::~TcpServer()
{
    for (const auto& acceptor : Acceptors())
        acceptor->Stop();
}

void TcpServer::AddAcceptor(CmdCategory category, int port, int sessionPoolSize)
{
    // Start goes through the list as it is at that moment, so an acceptor added later is not
    // started by that call.
    _acceptorList.Add(std::make_shared<Acceptor>(category, port, sessionPoolSize));
}

bool TcpServer::Start()
{
    constexpr int kBacklog = 5;
    for (const auto& acceptor : Acceptors()) {
        if (!acceptor->Start(shared_from_this(), kBacklog)) {
            L::O().G(LogLevel::ERROR,
                LogCollator() + NLogS(NLogS::Acceptor, acceptor->ToString()) + NLogV(NLogV::StartFail));
            return false;
        }
    }
    L::O().G(LogLevel::INFO, LogCollator() + NLogS(NLogS::Acceptor) + NLogV(NLogV::Success) + NLogO(NLogO::Start));
    OnStart.Raise(0, nullptr);
    return true;
}

void TcpServer::Stop()
{
    // Set before the sessions are closed, because a closing can lead to
    // RegisterConnectWaitHandler, which would otherwise line up a reconnect.
    _isStopped = true;
    for (const auto& acceptor : Acceptors())
        acceptor->Stop();
    // Sessions() hands out a copy, so SessionClosed can take entries out of ActiveSessionList
    // while this loop runs.
    for (const auto& session : ActiveSessionList.Sessions())
        HardDisconnect(*session, "DisconnectReason", "ServerStop");
    OnStop.Raise(0, nullptr);
    L::O().G(LogLevel::INFO, LogCollator() + NLogS(NLogS::Acceptor) + NLogV(NLogV::Stop));
}

std::shared_ptr<ConnectSession> TcpServer::Connect(const std::string& server, const std::string& ip, int port)
{
    return Connect(server, CmdCategory::DEFAULT, ip, port, false, 0, 0);
}

// The returned session has only begun to connect; success or failure comes later through
// SessionOpened or ConnectFailed. When the result is null, nothing here raises OnDisconnect or
// arranges a retry, even with `reconnect`.
std::shared_ptr<ConnectSession> TcpServer::Connect(const std::string& server, CmdCategory category,
    const std::string& ip, int port, bool reconnect, int reconnectInterval, int reconnectCount)
{
    try {
        const auto session = std::make_shared<ConnectSession>(shared_from_this(), category, server);
        // These go in before BeginConnect, since ConnectFailed may run on an I/O thread and uses
        // them to decide about a retry.
        session->Reconnectable = reconnect;
        session->ReconnectInteval = reconnectInterval;
        session->MaxReconnectCount = reconnectCount;
        if (!session->BeginConnect(ip, port))
            throw std::runtime_error("Fail begin connect.");
        return session;
    } catch (const std::exception& failure) {
        L::O().G(LogLevel::ERROR,
            LogCollator() + NLogS(NLogS::Acceptor, TypeName(typeid(*this))) + NLogV(failure)
                + NLogO(NLogO::Connect, failure.what()) + NLogX(ip + ":" + std::to_string(port)));
        return nullptr;
    }
}

bool TcpServer::Send(KuvPacket& packet, uint32_t sid)
{
    // Our own reference keeps the session alive during the send, even when SessionClosed drops it
    // from the list meanwhile.
    const auto session = ActiveSessionList.Find(sid);
    return session && session->Send(packet.Header, packet.DataStream);
}

void TcpServer::HardDisconnect(AcceptSession& session, const std::string& reasonType, const std::string& reason)
{
    if (session.State() != NetState::Connected)
        return;
    session.Disconnect();
    L::O().G(LogLevel::INFO,
        LogCollator() + NLogS(NLogS::Session, session.ToString()) + NLogV(NLogV::Disconnect, reasonType)
            + NLogO(NLogO::Reason, reason));
}

void TcpServer::SessionOpened(const std::shared_ptr<AcceptSession>& session)
{
    const std::string address = session->RemoteEndPoint().ToText();
    if (session->CurrentSessionType() == SessionType::Connect) {
        L::O().G(LogLevel::INFO,
            LogCollator() + NLogS(NLogS::Session, session->ToString()) + NLogV(NLogV::Connect)
                + NLogO(NLogO::Address, address));
        OnConnect.Raise(0, session);
    } else {
        // AcceptHandler is a weak reference: with the acceptor gone the log just lacks its name,
        // and OnAccept is raised all the same.
        const auto acceptor = session->AcceptHandler.lock();
        L::O().G(LogLevel::DEBUG,
            LogCollator() + NLogS(NLogS::Session, session->ToString())
                + NLogV(NLogV::AcceptComplete, acceptor ? acceptor->ToString() : "") + NLogO(NLogO::Address, address));
        OnAccept.Raise(0, session);
    }
}

// The session ends all the same when a listener throws.
void TcpServer::RaiseDisconnect(Error reason, const std::shared_ptr<AcceptSession>& session)
{
    // SessionClosed and ConnectFailed still have work after this, such as a reconnect, which an
    // exception would skip. Only what derives from std::exception is caught.
    try {
        OnDisconnect.Raise(int(reason), session);
    } catch (const std::exception& failure) {
        L::O().G(LogLevel::WARNING,
            LogCollator() + NLogS(NLogS::Session, session->ToString()) + NLogV(failure)
                + NLogO(NLogO::OnEvent, failure.what()));
    }
}

void TcpServer::SessionClosed(const std::shared_ptr<AcceptSession>& session)
{
    L::O().G(LogLevel::DEBUG,
        LogCollator() + NLogS(NLogS::Session, session->ToString())
            + NLogX("CurrentSessionType", EnumName(session->CurrentSessionType())));
    // Out of the list before the listeners hear of it, so Send no longer finds this session during
    // OnDisconnect.
    ActiveSessionList.Del(*session);
    // The reason given is ServerDisconnect even when this side hung up.
    RaiseDisconnect(Error::ServerDisconnect, session);
    if (const auto acceptor = session->AcceptHandler.lock())
        acceptor->RegisterAcceptSession();
    if (session->CurrentSessionType() == SessionType::Connect)
        RegisterConnectWaitHandler(std::static_pointer_cast<ConnectSession>(session));
}

void TcpServer::ConnectFailed(const std::shared_ptr<ConnectSession>& session, const std::string& address)
{
    L::O().G(LogLevel::ERROR,
        LogCollator() + NLogS(NLogS::Connector, session->SessionName) + NLogV(NLogV::ConnectFail)
            + NLogO(NLogO::Address, address));
    RaiseDisconnect(Error::ConnectFail, session);
    RegisterConnectWaitHandler(session);
}

void TcpServer::RegisterConnectWaitHandler(const std::shared_ptr<ConnectSession>& session)
{
    if (_isStopped || !session->IsReconnectable())
        return;
    L::O().G(LogLevel::DEBUG, LogCollator() + NLogS(NLogS::Session, session->ToString()) + NLogV(NLogV::Wait));
    // The timer holds the server only weakly, so a waiting reconnect does not keep it alive; the
    // lost session is held fully because Reconnect reads its settings.
    IoThreads::CallAfter(std::chrono::milliseconds(session->ReconnectInteval), [endpoint = weak_from_this(), session] {
        if (const auto server = endpoint.lock())
            server->Reconnect(*session);
    });
}

void TcpServer::Reconnect(const ConnectSession& lost)
{
    if (_isStopped || !lost.IsReconnectable())
        return; // meanwhile
    L::O().G(LogLevel::INFO,
        LogCollator() + NLogS(NLogS::Session, lost.ToString()) + NLogV(NLogV::Connecting) + NLogX(lost.SessionName));
    try {
        std::make_shared<ConnectSession>(shared_from_this(), lost.Category, lost.SessionName)->Reconnect(lost);
    } catch (const std::exception& failure) {
        L::O().G(LogLevel::ERROR,
            LogCollator() + NLogS(NLogS::Session, lost.ToString()) + NLogV(failure)
                + NLogO(NLogO::Connect, failure.what()));
    }
}
} // namespace Kuv::Net
