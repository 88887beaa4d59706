#pragma once
#include "base/shared/ConcurrentList.h"
#include "base/shared/ThreadEvent.h"
#include "net/Acceptor.h"
#include "net/ConnectSession.h"
#include "net/TokenDictionary.h"

namespace Kuv::Net {
class KuvPacket;

// Why a session ended, as OnDisconnect tells it.
enum class Error : int { None = 0, ServerDisconnect = 18, ConnectFail = 19 };

// One end of TCP links: opens sessions to servers, and accepts them when it was started. Make it with make_shared: the
// sessions don't keep it, but need it to go on. Any thread.
class TcpServer : public std::enable_shared_from_this<TcpServer> {
public:
    // A reason or 0, and a session or none. Raised on the I/O thread that learnt of it, or by whoever closed a session.
    using NetEvent = ThreadEvent<int, std::shared_ptr<AcceptSession>>;

    TcpServer(CmdCategory category, int port, int sessionPoolSize, int sendBufSize, int recvBufSize);
    virtual ~TcpServer();

    // Listens.
    virtual bool Start();
    // Closes everything for good.
    virtual void Stop();
    // Begins to connect; none when that is not possible.
    std::shared_ptr<ConnectSession> Connect(const std::string& server, const std::string& ip, int port);
    // With `reconnect` a link that fails or ends, also by this side's doing, is taken up again by a new session, which
    // OnConnect hands over: so many milliseconds later and so often in a row, or without end for a count below 1.
    std::shared_ptr<ConnectSession> Connect(const std::string& server, CmdCategory category, const std::string& ip,
        int port, bool reconnect, int reconnectInterval, int reconnectCount);
    // False when there is no such session or the packet cannot go out.
    bool Send(KuvPacket& packet, uint32_t sid);
    // Does nothing to a session that is not connected. The reason is only logged.
    void HardDisconnect(AcceptSession& session, const std::string& reasonType, const std::string& reason);

    void AddAcceptor(CmdCategory category, int port, int sessionPoolSize);
    std::vector<std::shared_ptr<Acceptor>> Acceptors() const { return _acceptorList.ToList(); }

    const size_t SendBufferSize, RecvBufferSize;
    TokenDictionary ActiveSessionList;
    NetEvent OnStart, OnAccept, OnReceive, OnConnect, OnDisconnect, OnStop, OnError;
    NetEvent OnKuvException; // for subclasses: nothing here raises it

protected:
    // Asked on the I/O thread before each further receive. Who says yes calls the session's BeginReceive later.
    virtual bool HoldsBack(const std::shared_ptr<AcceptSession>&) { return false; }

private:
    friend class AcceptSession;
    friend class ConnectSession;

    void SessionOpened(const std::shared_ptr<AcceptSession>& session);
    void RaiseDisconnect(Error reason, const std::shared_ptr<AcceptSession>& session);
    void SessionClosed(const std::shared_ptr<AcceptSession>& session);
    void ConnectFailed(const std::shared_ptr<ConnectSession>& session, const std::string& address);
    void RegisterConnectWaitHandler(const std::shared_ptr<ConnectSession>& session);
    void Reconnect(const ConnectSession& lost);

    ConcurrentList<std::shared_ptr<Acceptor>> _acceptorList;
    std::atomic<bool> _isStopped = false;
};
} // namespace Kuv::Net
