#include "net/TcpServer.h"

#include "engine/basics/EnumNames.h"
#include "engine/basics/TypeName.h"
#include "net/KuvPacket.h"

namespace Kuv::Net {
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
    for (const auto& acceptor : Acceptors())
        acceptor->Stop();
    for (const auto& session : ActiveSessionList.Sessions())
        HardDisconnect(*session, "DisconnectReason", "ServerStop");
    OnStop.Raise(0, nullptr);
    L::O().G(LogLevel::INFO, LogCollator() + NLogS(NLogS::Acceptor) + NLogV(NLogV::Stop));
}

std::shared_ptr<ConnectSession> TcpServer::Connect(const std::string& server, const std::string& ip, int port)
{
    try {
        const auto session = std::make_shared<ConnectSession>(shared_from_this(), CmdCategory::DEFAULT, server);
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
        const auto acceptor = session->AcceptHandler.lock();
        L::O().G(LogLevel::DEBUG,
            LogCollator() + NLogS(NLogS::Session, session->ToString())
                + NLogV(NLogV::AcceptComplete, acceptor ? acceptor->ToString() : "") + NLogO(NLogO::Address, address));
        OnAccept.Raise(0, session);
    }
}

void TcpServer::SessionClosed(const std::shared_ptr<AcceptSession>& session)
{
    L::O().G(LogLevel::DEBUG,
        LogCollator() + NLogS(NLogS::Session, session->ToString())
            + NLogX("CurrentSessionType", EnumName(session->CurrentSessionType())));
    ActiveSessionList.Del(*session);
    OnDisconnect.Raise(int(Error::ServerDisconnect), session);
    if (const auto acceptor = session->AcceptHandler.lock())
        acceptor->RegisterAcceptSession();
}

void TcpServer::ConnectFailed(const std::shared_ptr<ConnectSession>& session, const std::string& address)
{
    L::O().G(LogLevel::ERROR,
        LogCollator() + NLogS(NLogS::Connector, session->SessionName) + NLogV(NLogV::ConnectFail)
            + NLogO(NLogO::Address, address));
    OnDisconnect.Raise(int(Error::ConnectFail), session);
}
} // namespace Kuv::Net
