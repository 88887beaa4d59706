#pragma once
#include <functional>
#include <memory>

#include "engine/net/IpEndPoint.h"
#include "engine/net/OperationMemory.h"
#include "engine/net/SocketError.h"

class TcpSocket;

enum class SocketOperationKind { None, Accept, Connect, Receive, Send };

// Whoever starts operations and must live until they are complete.
class SocketOwner {
public:
    virtual ~SocketOwner() = default;
};

// One accept, connect, receive or send. A record serves again and again, for one operation at a time.
struct SocketOperation {
    using Completion = std::function<void(const std::shared_ptr<SocketOperation>& operation)>;

    // Set by the caller. The buffer must live as long as the owner.
    uint8_t* Buffer = nullptr;
    size_t Offset = 0;
    size_t Count = 0; // at least 1
    std::shared_ptr<SocketOwner> Owner;
    // Runs on an I/O thread; may change and post this record again. Copied for each operation, which allocates nothing
    // when it captures no more than two plain pointers.
    Completion Completed;

    // Known when the operation is complete.
    SocketError Error = SocketError::Success;
    size_t BytesTransferred = 0;
    SocketOperationKind LastOperation = SocketOperationKind::None;
    IpEndPoint RemoteEndPoint; // set by the caller of Connect, and by Accept
    std::shared_ptr<TcpSocket> AcceptedSocket;

    OperationMemory Memory; // the socket's own
};
