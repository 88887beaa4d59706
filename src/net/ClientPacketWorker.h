#pragma once
#include "base/shared/ConcurrentQueueEx.h"
#include "base/shared/ObjectPool.h"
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
    explicit ClientPacketWorker(int commandQueueSize); // to begin with; it has no limit

    // Takes every packet that has arrived whole.
    void RecvWork(const std::shared_ptr<AcceptSession>& session);
    // Runs the oldest command, false when none waits. What its handler throws is passed on. Not for handlers.
    bool MoveFrame();
    size_t WaitingCommands() const { return _waiting; }

    std::atomic<bool> IsWorking = false; // while it is not, packets are read and dropped
    TcpServer::NetEvent OnError; // with a NetError
    TcpServer::NetEvent OnApprove;

private:
    // Packets that came together, which costs the two threads one lock. It is filled again and again.
    struct Batch {
        std::vector<NetCommand> Commands;
        size_t Count = 0; // of those that are filled
        size_t Next = 0;
    };
    enum class Outcome { Taken, Incomplete, Broken };

    Outcome TakePacket(const std::shared_ptr<AcceptSession>& session, Batch& batch);
    void TakeCommand(const std::shared_ptr<AcceptSession>& session, const KuvCommonHead& head, Batch& batch);
    Outcome PacketSequInitRecv(const std::shared_ptr<AcceptSession>& session, const KuvCommonHead& head);
    void GiveBack(std::unique_ptr<Batch> batch);

    ObjectPool<std::unique_ptr<Batch>> _batches;
    ConcurrentQueueEx<std::unique_ptr<Batch>> _received;
    std::atomic<size_t> _waiting = 0; // commands, and one more while others are taken
    std::unique_ptr<Batch> _current; // the main thread's
};
} // namespace Kuv::Net
