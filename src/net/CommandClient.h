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
    // Runs one command's handler on the caller's thread; false when none waits.
    bool MoveFrame() { return _packetWorker.MoveFrame(); }

private:
    ClientPacketWorker _packetWorker;

public:
    // A session has its handshake behind it, and packets may be sent.
    NetEvent& OnApprove = _packetWorker.OnApprove;
};
} // namespace Kuv::Net
