/*
 * Joins a TcpServer to a ClientPacketWorker and slows receiving when commands pile up. Received
 * data goes to the worker, and at 1000 waiting commands HoldsBack parks the session. MoveFrame
 * does not wake parked sessions, so GoOnReceiving has to be called regularly.
 */
#include "net/CommandClient.h"

namespace Kuv::Net {
CommandClient::CommandClient(int sendBufferSize, int recvBufferSize, int commandQueueSize)
    : TcpServer(CmdCategory::DEFAULT, 0, 1, sendBufferSize, recvBufferSize)
    , _packetWorker(commandQueueSize)
{
    OnReceive.Add([this](int, const auto& session) { _packetWorker.RecvWork(session); });
    _packetWorker.OnError.Add([this](int error, const auto& session) { OnError.Raise(error, session); });
}

bool CommandClient::Start()
{
    if (!_packetWorker.IsWorking.exchange(true))
        L::O().G(LogLevel::INFO, LogCollator() + NLogS(NLogS::Server) + NLogV(NLogV::Success) + NLogO(NLogO::Start));
    return true;
}

bool CommandClient::HoldsBack(const std::shared_ptr<AcceptSession>& session)
{
    // Test and insertion share one lock, so GoOnReceiving cannot empty the list between them and
    // leave this session behind.
    const std::lock_guard lock(_lock);
    if (!IsFull())
        return false;
    _heldBack.push_back(session);
    return true;
}

void CommandClient::GoOnReceiving(bool isTakingCommands)
{
    std::vector<std::shared_ptr<AcceptSession>> sessions;
    {
        const std::lock_guard lock(_lock);
        _isTakingCommands = isTakingCommands;
        if (!IsFull())
            sessions.swap(_heldBack);
    }
    // Done without the lock, as a receive that leads straight back to HoldsBack would need it
    // again.
    for (const auto& session : sessions)
        session->BeginReceive();
}

void CommandClient::Stop()
{
    TcpServer::Stop();
    // Later packets are dropped; commands already queued stay for MoveFrame.
    _packetWorker.IsWorking = false;
    L::O().G(LogLevel::INFO, LogCollator() + NLogS(NLogS::Server) + NLogV(NLogV::Success) + NLogO(NLogO::Stop));
}
} // namespace Kuv::Net
