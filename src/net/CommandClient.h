#pragma once
#include "net/ClientPacketWorker.h"

namespace Kuv::Net {
// The client's end of a link: what the server sends waits as commands until MoveFrame runs their handlers.
class CommandClient : public TcpServer {
public:
    CommandClient(int sendBufferSize, int recvBufferSize, int commandQueueSize);

    // Commands are taken from now on. Nothing listens.
    bool Start() override;
    void Stop() override;
    size_t WaitingCommands() { return _packetWorker.WaitingCommands(); }
    // Runs one command's handler on the caller's thread; false when none waits.
    bool MoveFrame() { return _packetWorker.MoveFrame(); }
    // While many commands wait nothing more is received, unless nobody takes them for the time being.
    void GoOnReceiving(bool isTakingCommands);

private:
    bool HoldsBack(const std::shared_ptr<AcceptSession>& session) override;
    bool IsFull() { return _isTakingCommands && WaitingCommands() >= kMostWaiting; }

    static constexpr size_t kMostWaiting = 1000;
    std::mutex _lock; // for what follows
    bool _isTakingCommands = true;
    std::vector<std::shared_ptr<AcceptSession>> _heldBack;

    ClientPacketWorker _packetWorker;

public:
    // A session has its handshake behind it, and packets may be sent.
    NetEvent& OnApprove = _packetWorker.OnApprove;
};
} // namespace Kuv::Net
