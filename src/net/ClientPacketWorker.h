#pragma once
#include "base/shared/ConcurrentQueueEx.h"
#include "net/BodyPool.h"
#include "net/NetCommand.h"
#include "net/TcpServer.h"

namespace Kuv::Net {
// What went wrong with what a server sent.
enum class NetError : int {
    None,
    Unkown,
    PacketWorkerExecuteException,
    OverflowPacketLengthRecv,
    NotExistCmdInTable,
    CreateCmdFail,
    AcquireHeaderFail,
    AcquireBodyFail,
    ConnectFail,
    AcceptFail,
    AlreadyConnected,
    DisconnectByHost,
    DisconnectBySelf
};

// Cuts a link's received bytes into commands, on the I/O thread, and runs their handlers on the main thread.
class ClientPacketWorker {
public:
    explicit ClientPacketWorker(int commandQueueSize); // the expected one; the queue has no limit

    // Takes every packet that has arrived whole.
    void RecvWork(const std::shared_ptr<AcceptSession>& session);
    // Runs the oldest command, false when none waits. What its handler throws is passed on.
    bool MoveFrame();
    size_t WaitingCommands() { return _recvCommandQueue.Count(); }

    std::atomic<bool> IsWorking = false; // while it is not, packets are read and dropped
    TcpServer::NetEvent OnError; // with a NetError
    TcpServer::NetEvent OnApprove;

private:
    bool TakePacket(const std::shared_ptr<AcceptSession>& session);
    void TakeCommand(const std::shared_ptr<AcceptSession>& session, const KuvCommonHead& head);
    bool PacketSequInitRecv(const std::shared_ptr<AcceptSession>& session, const KuvCommonHead& head);
    std::unique_ptr<NetCommand> AcquireCommand();

    BodyPool _bodyPool;
    ObjectPool<std::unique_ptr<NetCommand>> _commandPool;
    ConcurrentQueueEx<std::unique_ptr<NetCommand>> _recvCommandQueue;
    ConcurrentQueueEx<std::unique_ptr<NetCommand>> _usedCommandQueue; // on their way back to the pools
};
} // namespace Kuv::Net
