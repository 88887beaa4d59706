/*
 * Posts connects, receives, sends and accepts to Asio and puts each result into the caller's
 * record. A posting method checks under the mutex that the socket is open, raises a counter and
 * hands Asio a handler that holds both socket and record. When the operation is done, the handler
 * calls Complete without the mutex, which runs the record's callback, and lowers the counter only
 * afterwards. So IsBusy sees the work until its receiver is through with it. On a closed socket
 * the posting methods return false and no callback follows.
 */
#include "engine/net/OpenSocket.h"

#include <asio/buffer.hpp>
#include <asio/io_context.hpp>
#include <netinet/tcp.h>

#include "engine/basics/Log.h"
#include "engine/net/IoThreads.h"
#include "engine/net/SocketTraffic.h"
#include "engine/net/TcpSocket.h"

using asio::ip::tcp;

namespace {
tcp::endpoint ToAsio(const IpEndPoint& point) { return { asio::ip::address_v4(point.Address), point.Port }; }

// A network that is gone says nothing. Without this the system waits many minutes for it; so it is 15 seconds.
void GiveUpInSilence(int socket)
{
    // The first probe after 6 seconds and 3 probes 3 seconds apart make 15, the same as the limit
    // for unacknowledged data.
    const auto set = [socket](
                         int level, int option, int value) { setsockopt(socket, level, option, &value, sizeof value); };
    set(SOL_SOCKET, SO_KEEPALIVE, 1);
    set(IPPROTO_TCP, TCP_KEEPIDLE, 6); // seconds without a packet until the first probe
    set(IPPROTO_TCP, TCP_KEEPINTVL, 3);
    set(IPPROTO_TCP, TCP_KEEPCNT, 3);
    set(IPPROTO_TCP, TCP_USER_TIMEOUT, 15000); // ms, for what was sent and not acknowledged
}

// Holds socket and record; the record's own memory takes what Asio keeps of it.
template <class Handler> struct InMemoryOf : Handler {
    InMemoryOf(SocketOperation& operation, Handler handler)
        : Handler(std::move(handler))
        , Memory(operation.Memory)
    {
    }
    using allocator_type = OperationAllocator<void>;
    // Asio gives this memory back before it calls the handler, so a callback that posts the same
    // record again finds the room free.
    allocator_type get_allocator() const noexcept { return Memory; }
    // What a completion begins and has at once goes on in its thread: to wake another one takes longer.
    friend bool asio_handler_is_continuation(InMemoryOf*) { return true; }

    allocator_type Memory;
};
} // namespace

std::shared_ptr<OpenSocket> OpenSocket::Make(std::shared_ptr<IoThreads> threads)
{
    auto socket = std::make_shared<OpenSocket>(std::move(threads));
    socket->_socket.open(tcp::v4());
    socket->SetUp();
    return socket;
}

OpenSocket::OpenSocket(std::shared_ptr<IoThreads> threads)
    : _threads(std::move(threads))
    , _socket(_threads->Context())
{
}

// Kept out of the constructor because shared_from_this needs a shared_ptr that already owns the
// socket. Made and accepted sockets both pass through here.
void OpenSocket::SetUp()
{
    std::error_code ignored;
    _socket.set_option(tcp::no_delay(true), ignored); // closing does not linger unless told to
    // TakePeer calls accept4 directly: on a blocking socket it would hang, with the mutex held,
    // when another accept took the peer.
    _socket.native_non_blocking(true, ignored);
    GiveUpInSilence(_socket.native_handle());
    // The threads are ending: once closed, the socket refuses every later operation.
    if (!_threads->Add(shared_from_this()))
        Close();
}

bool OpenSocket::Connect(const Operation& operation)
{
    // Asio never runs a handler inside the call that posts it, so a callback can't meet this lock
    // in the same thread.
    const std::lock_guard lock(_mutex);
    if (!_socket.is_open())
        return false;
    // Raised before posting, for the handler may finish on another thread before this method
    // returns.
    ++_underWay;
    operation->LastOperation = SocketOperationKind::Connect;
    _socket.async_connect(ToAsio(operation->RemoteEndPoint),
        InMemoryOf(*operation, [self = shared_from_this(), operation](const std::error_code& error) {
            self->_connected = !error;
            self->Complete(operation, error, 0);
            --self->_underWay;
        }));
    return true;
}

bool OpenSocket::Receive(const Operation& operation)
{
    const std::lock_guard lock(_mutex);
    if (!_socket.is_open())
        return false;
    ++_waiting;
    operation->LastOperation = SocketOperationKind::Receive;
    _socket.async_read_some(asio::buffer(operation->Buffer + operation->Offset, operation->Count),
        InMemoryOf(*operation, [self = shared_from_this(), operation](const std::error_code& error, size_t bytes) {
            // The peer's orderly end is reported as success with 0 bytes. That is why Count must
            // be at least 1: an empty read would look the same.
            self->Complete(operation, error == asio::error::eof ? std::error_code() : error, bytes);
            // Added after the callback: while a receiver still handles 100 bytes, this total stays
            // 100 behind and IsBusy can tell.
            self->_received += bytes;
            if (bytes == 0)
                self->_ended = true;
            --self->_waiting;
        }));
    return true;
}

bool OpenSocket::Send(const Operation& operation)
{
    const std::lock_guard lock(_mutex);
    if (!_socket.is_open())
        return false;
    ++_underWay;
    operation->LastOperation = SocketOperationKind::Send;
    SendFrom(operation, 0);
    return true;
}

// Called with the mutex held. The system may take only a part: of 1000 bytes with 400 written, the
// next call starts 400 further on with 600 left. The callback runs once, with the total.
void OpenSocket::SendFrom(const Operation& operation, size_t sent)
{
    _socket.async_write_some(asio::buffer(operation->Buffer + operation->Offset + sent, operation->Count - sent),
        InMemoryOf(*operation, [self = shared_from_this(), operation, sent](std::error_code error, size_t bytes) {
            const size_t total = sent + bytes;
            if (!error && total < operation->Count) {
                // Held only within this block, so Complete below runs without it. The early return
                // leaves the counter raised, since the send is still under way.
                const std::lock_guard lock(self->_mutex);
                if (self->_socket.is_open())
                    return self->SendFrom(operation, total);
                // Closed between two writes: the send ends as aborted, and the total tells how
                // much had gone out.
                error = asio::error::operation_aborted;
            }
            self->Complete(operation, error, total);
            --self->_underWay;
        }));
}

SocketError OpenSocket::Listen(uint16_t port, int backlog)
{
    const std::lock_guard lock(_mutex);
    std::error_code error;
    _socket.set_option(asio::socket_base::reuse_address(true), error);
    // Binds to all local addresses. Port 0 lets the system choose a free one, which LocalEndPoint
    // then tells.
    _socket.bind(tcp::endpoint(tcp::v4(), port), error);
    if (!error && listen(_socket.native_handle(), backlog))
        error.assign(errno, std::system_category());
    return ToSocketError(error);
}

bool OpenSocket::Accept(const Operation& operation)
{
    const std::lock_guard lock(_mutex);
    if (!_socket.is_open())
        return false;
    ++_waiting;
    operation->LastOperation = SocketOperationKind::Accept;
    WaitForPeer(operation);
    return true;
}

// Called with the mutex held. Asio only waits until the listener is readable; TakePeer does the
// accepting.
void OpenSocket::WaitForPeer(const Operation& operation)
{
    _socket.async_wait(
        tcp::socket::wait_read, InMemoryOf(*operation, [self = shared_from_this(), operation](std::error_code error) {
            // Once accepted, the peer is gone from the system's queue, so this counter has to show
            // it until the callback is through.
            ++self->_underWay;
            // When TakePeer returns false it has already posted the next wait, so the accept still
            // counts as waiting.
            if (error || self->TakePeer(operation, error)) {
                self->Complete(operation, error, 0);
                --self->_waiting;
            }
            --self->_underWay;
        }));
}

// False when it has to wait again: another accept was quicker, or the peer is gone already.
bool OpenSocket::TakePeer(const Operation& operation, std::error_code& error)
{
    const auto accepted = std::make_shared<OpenSocket>(_threads);
    tcp::endpoint peer;
    {
        const std::lock_guard lock(_mutex);
        // The socket may have been closed between the wake-up and this lock; the accept then
        // completes as aborted.
        if (!_socket.is_open()) {
            error = asio::error::operation_aborted;
            return true;
        }
        auto size = socklen_t(peer.capacity());
        const int handle = accept4(_socket.native_handle(), peer.data(), &size, SOCK_CLOEXEC);
        if (handle < 0 && (errno == EAGAIN || errno == ECONNABORTED || errno == EINTR)) {
            WaitForPeer(operation);
            return false;
        }
        if (handle < 0)
            error.assign(errno, std::system_category());
        else
            accepted->_socket.assign(tcp::v4(), handle, error);
    }
    // Reached without the mutex. The new socket is set up and entered with the threads before the
    // callback sees it.
    if (!error) {
        accepted->_connected = true;
        accepted->SetUp();
        operation->AcceptedSocket = std::make_shared<TcpSocket>(accepted);
        operation->RemoteEndPoint = { peer.address().to_v4().to_uint(), peer.port() };
    }
    return true;
}

void OpenSocket::Complete(const Operation& operation, const std::error_code& error, size_t bytes)
{
    operation->Error = ToSocketError(error);
    operation->BytesTransferred = bytes;
    // The callback may clear both fields and give the record to others while it runs.
    const std::shared_ptr<SocketOwner> owner = operation->Owner;
    const SocketOperation::Completion completed = operation->Completed;
    // An exception must not get past this point, or the handlers would skip lowering their
    // counters and IsBusy would stay true.
    try {
        if (completed)
            completed(operation);
    } catch (...) {
        EngineLog::Report(std::current_exception());
    }
    _threads->CountCompletion();
}

// Gives address 0 and port 0 when the socket has no local end, for example after Close.
IpEndPoint OpenSocket::LocalEndPoint()
{
    const std::lock_guard lock(_mutex);
    std::error_code error;
    const tcp::endpoint local = _socket.local_endpoint(error);
    return error ? IpEndPoint() : IpEndPoint { local.address().to_v4().to_uint(), local.port() };
}

// Keeps the descriptor open: a pending receive sees the end of the stream, whereas Close aborts
// it.
void OpenSocket::Shutdown()
{
    const std::lock_guard lock(_mutex);
    std::error_code ignored;
    _socket.shutdown(tcp::socket::shutdown_both, ignored);
}

// Pending operations are not dropped: their handlers still run, with an abort error. A second call
// does nothing.
void OpenSocket::Close()
{
    const std::lock_guard lock(_mutex);
    std::error_code ignored;
    _socket.close(ignored);
}

bool OpenSocket::IsBusy()
{
    if (_underWay > 0)
        return true;
    const std::lock_guard lock(_mutex);
    // A closed socket has no traffic to ask about, but its aborted receives and accepts still have
    // to reach their callbacks.
    if (!_socket.is_open())
        return _waiting > 0;
    const uint64_t received = _received;
    const SocketTraffic traffic = SocketTraffic::Of(_socket.native_handle());
    if (traffic.HasPeerWaiting || traffic.IsSending)
        return true;
    // With 300 bytes arrived and 200 handled, 100 are still on their way. A closed connection
    // counts as busy until a receive has reported the end.
    return _connected && !_ended && (traffic.Received != received || traffic.IsClosed);
}
