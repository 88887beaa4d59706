#pragma once
#include <asio/ip/tcp.hpp>
#include <atomic>
#include <mutex>

#include "engine/net/SocketOperation.h"

class IoThreads;

// The system's side of a TcpSocket: lives until its last operation is complete.
class OpenSocket : public std::enable_shared_from_this<OpenSocket> {
public:
    using Operation = std::shared_ptr<SocketOperation>;

    static std::shared_ptr<OpenSocket> Make(std::shared_ptr<IoThreads> threads);
    explicit OpenSocket(std::shared_ptr<IoThreads> threads);

    bool Connect(const Operation& operation);
    bool Receive(const Operation& operation);
    bool Send(const Operation& operation);
    bool Accept(const Operation& operation);
    SocketError Listen(uint16_t port, int backlog);
    IpEndPoint LocalEndPoint();
    void Shutdown();
    void Close();

    bool IsBusy();

private:
    void SetUp();
    void SendFrom(const Operation& operation, size_t sent);
    void WaitForPeer(const Operation& operation);
    bool TakePeer(const Operation& operation, std::error_code& error);
    void Complete(const Operation& operation, const std::error_code& error, size_t bytes);

    const std::shared_ptr<IoThreads> _threads;
    std::mutex _mutex; // guards the socket; never held while a completion runs
    asio::ip::tcp::socket _socket;

    // For IsBusy.
    std::atomic<int> _underWay = 0; // connects, sends, and accepts that have a peer
    std::atomic<int> _waiting = 0; // receives and accepts
    std::atomic<uint64_t> _received = 0; // bytes that their receiver has handled
    std::atomic<bool> _connected = false;
    std::atomic<bool> _ended = false; // nothing more will come, and the receiver knows
};
