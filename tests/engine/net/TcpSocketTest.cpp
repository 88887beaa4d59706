/*
 * Runs TcpSocket over real loopback connections and checks when and how its operations complete. A
 * test fills an operation record through Waiter, posts it to a socket and blocks until the
 * completion callback has queued the record for it. The far side is either a second TcpSocket or
 * RawPeer, a plain system socket that can reset or stay silent. A post that returns true owes a
 * completion; one that returns false owes none. The I/O threads are shared by all sockets, so the
 * fixture stops them after each test.
 */
#include "engine/net/TcpSocket.h"

#include <arpa/inet.h>
#include <atomic>
#include <condition_variable>
#include <deque>
#include <gtest/gtest.h>
#include <mutex>
#include <netinet/in.h>
#include <numeric>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

#include "engine/basics/Log.h"
#include "engine/net/IoThreads.h"

namespace {
using Operation = std::shared_ptr<SocketOperation>;
constexpr uint32_t kLoopback = 0x7F000001;

// A record with its own buffer, whose completion can be waited for.
class Waiter : public SocketOwner {
public:
    static std::shared_ptr<Waiter> Make(size_t size = 1 << 16)
    {
        auto waiter = std::make_shared<Waiter>();
        waiter->Bytes.resize(size);
        return waiter;
    }

    // Builds a fresh record over the first count bytes of the buffer; 0 stands for all of it, so
    // an empty operation cannot be asked for. Records from one Waiter share that buffer, so two
    // receives at once would overwrite each other.
    Operation Start(size_t count = 0)
    {
        auto operation = std::make_shared<SocketOperation>();
        operation->Buffer = Bytes.data();
        operation->Count = count ? count : Bytes.size();
        // Null unless a test has set shared; then the test itself must keep this object alive
        // until the completion has run.
        operation->Owner = shared;
        operation->Completed = [this](const Operation& done) {
            const std::lock_guard lock(_mutex);
            _done.push_back(done);
            // Notifying under the lock keeps Wait from returning, and its caller from destroying
            // the Waiter, while notify_all still uses the condition variable.
            _changed.notify_all();
        };
        return operation;
    }

    // Hands out completions in the order they came. It gives null after twenty seconds, so a
    // completion that never comes cannot hang the run.
    Operation Wait()
    {
        std::unique_lock lock(_mutex);
        if (!_changed.wait_for(lock, std::chrono::seconds(20), [this] { return !_done.empty(); }))
            return nullptr;
        Operation done = _done.front();
        _done.pop_front();
        return done;
    }

    std::vector<uint8_t> Bytes;
    // Owner for the records made by Start. A test may point it at the Waiter itself, which makes a
    // cycle that the test has to break.
    std::shared_ptr<SocketOwner> shared;

private:
    std::mutex _mutex;
    std::condition_variable _changed;
    std::deque<Operation> _done;
};

Operation ConnectOperation(Waiter& waiter, uint16_t port)
{
    Operation operation = waiter.Start();
    operation->RemoteEndPoint = { kLoopback, port };
    return operation;
}

// The other side as a plain system socket, which may behave as badly as it likes.
class RawPeer {
public:
    RawPeer()
        : _listener(socket(AF_INET, SOCK_STREAM, 0))
    {
        sockaddr_in address {};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        // The port is still 0 here, so the system picks a free one; getsockname below then tells
        // which.
        bind(_listener, reinterpret_cast<sockaddr*>(&address), size);
        // The backlog lets connections complete before Accept is called, so a test can connect
        // first and accept later on the same thread.
        listen(_listener, 64);
        getsockname(_listener, reinterpret_cast<sockaddr*>(&address), &size);
        Port = ntohs(address.sin_port);
    }
    ~RawPeer() { close(_listener); }

    int Accept() { return accept(_listener, nullptr, nullptr); }

    // Lingering switched on with a time of zero makes close drop the connection with a reset
    // instead of the usual orderly end.
    static void Reset(int handle)
    {
        const linger hard { 1, 0 };
        setsockopt(handle, SOL_SOCKET, SO_LINGER, &hard, sizeof hard);
        close(handle);
    }

    uint16_t Port = 0;

private:
    const int _listener;
};

class TcpSocketTest : public testing::Test {
protected:
    // Some tests stop the threads themselves before their locals go, so Stop has to bear a second
    // call.
    void TearDown() override { IoThreads::Stop(); }

    // Returns a socket whose connect has completed. The checks are EXPECT because ASSERT returns
    // without a value, which this return type does not allow.
    std::shared_ptr<TcpSocket> Connected(uint16_t port)
    {
        auto socket = std::make_shared<TcpSocket>();
        const auto waiter = Waiter::Make(1);
        EXPECT_TRUE(socket->Connect(ConnectOperation(*waiter, port)));
        const Operation done = waiter->Wait();
        EXPECT_TRUE(done && done->Error == SocketError::Success);
        return socket;
    }
};
} // namespace

TEST_F(TcpSocketTest, CarriesBytesBothWaysBetweenListenerAndClient)
{
    TcpSocket listener;
    ASSERT_EQ(listener.Listen(0, 5), SocketError::Success);
    const auto accepting = Waiter::Make();
    ASSERT_TRUE(listener.Accept(accepting->Start()));
    const auto client = Connected(listener.LocalEndPoint().Port);

    const Operation accepted = accepting->Wait();
    ASSERT_TRUE(accepted);
    EXPECT_EQ(accepted->LastOperation, SocketOperationKind::Accept);
    EXPECT_EQ(accepted->RemoteEndPoint, client->LocalEndPoint());
    const std::shared_ptr<TcpSocket> server = accepted->AcceptedSocket;

    // Far more than the system's buffers hold: the send is complete only when all of it is out.
    const auto sending = Waiter::Make(16 << 20);
    // The values run 7, 8 and on to 255, then 0 again, so a stream that slips by a few bytes no
    // longer matches.
    std::iota(sending->Bytes.begin(), sending->Bytes.end(), uint8_t(7));
    ASSERT_TRUE(client->Send(sending->Start()));

    std::vector<uint8_t> received;
    const auto receiving = Waiter::Make();
    // A receive may complete with less than its 64 KiB buffer holds, so only the transferred part
    // is appended. The 16 MiB take at least 256 rounds.
    while (received.size() < sending->Bytes.size()) {
        ASSERT_TRUE(server->Receive(receiving->Start()));
        const Operation done = receiving->Wait();
        ASSERT_TRUE(done && done->BytesTransferred > 0);
        received.insert(received.end(), receiving->Bytes.begin(), receiving->Bytes.begin() + done->BytesTransferred);
    }
    const Operation sent = sending->Wait();
    ASSERT_TRUE(sent);
    EXPECT_EQ(sent->BytesTransferred, sending->Bytes.size());
    EXPECT_TRUE(received == sending->Bytes);

    // What was sent before a close still arrives; then comes the orderly end.
    ASSERT_TRUE(server->Send(accepting->Start(3)));
    // Close follows at once, without waiting for the three-byte send to complete.
    server->Close();
    ASSERT_TRUE(client->Receive(receiving->Start()));
    EXPECT_EQ(receiving->Wait()->BytesTransferred, 3u);
    ASSERT_TRUE(client->Receive(receiving->Start()));
    const Operation end = receiving->Wait();
    // An orderly end is Success with zero bytes; a reset has zero bytes too but carries an error,
    // so both fields matter.
    EXPECT_EQ(end->Error, SocketError::Success);
    EXPECT_EQ(end->BytesTransferred, 0u);
}

TEST_F(TcpSocketTest, CloseCompletesWhatIsUnderWay)
{
    RawPeer peer;
    const auto socket = Connected(peer.Port);
    // The handle is kept open so that nothing completes the receive below before Close does.
    const int other = peer.Accept();

    const auto receiving = Waiter::Make();
    receiving->shared = receiving; // the caller lets go of both; the operation holds them
    const std::weak_ptr<Waiter> receiver = receiving;
    const auto sending = Waiter::Make(64 << 20); // the peer never reads
    ASSERT_TRUE(socket->Receive(receiving->Start()));
    ASSERT_TRUE(socket->Send(sending->Start()));
    socket->Close();
    // A second Close and a late Shutdown must pass quietly and leave the two aborted completions
    // as they are.
    socket->Close();
    socket->Shutdown();
    EXPECT_EQ(receiving->Wait()->Error, SocketError::OperationAborted);
    EXPECT_EQ(sending->Wait()->Error, SocketError::OperationAborted);

    // After Close each kind of post is refused with false, so there is no completion to wait for.
    EXPECT_FALSE(socket->Receive(receiving->Start()));
    EXPECT_FALSE(socket->Send(receiving->Start()));
    EXPECT_FALSE(socket->Connect(ConnectOperation(*receiving, peer.Port)));
    EXPECT_FALSE(socket->Accept(receiving->Start()));
    close(other);
    // Through shared the Waiter holds itself, and without this reset its count would never fall to
    // zero.
    receiving->shared.reset();
}

TEST_F(TcpSocketTest, OwnerAndRecordLiveUntilTheOperationIsComplete)
{
    struct Owner : SocketOwner {
        explicit Owner(std::atomic<int>& alive)
            : Alive(alive)
        {
            ++Alive;
        }
        ~Owner() override { --Alive; }
        std::atomic<int>& Alive;
        std::array<uint8_t, 64> Bytes {};
    };

    RawPeer peer;
    std::atomic<int> alive = 0;
    // Starts at -1, which alive cannot be, so a completion that never ran is told apart from one
    // that saw no owner.
    std::atomic<int> aliveAtCompletion = -1;
    auto socket = Connected(peer.Port);
    {
        auto operation = std::make_shared<SocketOperation>();
        auto owner = std::make_shared<Owner>(alive);
        operation->Buffer = owner->Bytes.data();
        operation->Count = owner->Bytes.size();
        operation->Owner = std::move(owner);
        operation->Completed = [&](const Operation& done) {
            done->Owner.reset();
            done->Completed = nullptr; // a record is given back from within its own completion
            // The record has just dropped its owner, yet 1 is expected below: whoever runs the
            // completion must hold the owner until it returns.
            aliveAtCompletion = alive.load();
        };
        ASSERT_TRUE(socket->Receive(operation));
    }
    // The block's own pointers are gone, so the pending receive alone keeps the record and its
    // owner alive.
    EXPECT_EQ(alive, 1);
    socket.reset(); // closes
    // Stop comes before the checks so that the completion has run and the I/O side has let go of
    // its references.
    IoThreads::Stop();
    EXPECT_EQ(aliveAtCompletion, 1);
    EXPECT_EQ(alive, 0);
}

TEST_F(TcpSocketTest, NamesWhatWentWrong)
{
    const auto waiter = Waiter::Make();
    {
        uint16_t port = 0;
        {
            // The destructor closes the listener at the end of this block, which leaves a port
            // that nobody listens on.
            RawPeer gone;
            port = gone.Port;
        }
        TcpSocket socket;
        ASSERT_TRUE(socket.Connect(ConnectOperation(*waiter, port)));
        const Operation refused = waiter->Wait();
        EXPECT_EQ(int(refused->Error), 10061);
        EXPECT_EQ(ToText(refused->Error), "ConnectionRefused");
    }
    {
        RawPeer peer;
        const auto socket = Connected(peer.Port);
        ASSERT_TRUE(socket->Receive(waiter->Start()));
        RawPeer::Reset(peer.Accept());
        const Operation reset = waiter->Wait();
        EXPECT_EQ(ToText(reset->Error), "ConnectionReset");
        EXPECT_EQ(reset->BytesTransferred, 0u);
        // Sending into the dead connection is an error too, not a signal that ends the process.
        ASSERT_TRUE(socket->Send(waiter->Start()));
        EXPECT_NE(waiter->Wait()->Error, SocketError::Success);
    }
    {
        TcpSocket first, second;
        ASSERT_EQ(first.Listen(0, 1), SocketError::Success);
        EXPECT_EQ(ToText(second.Listen(first.LocalEndPoint().Port, 1)), "AddressAlreadyInUse");
    }
}

TEST_F(TcpSocketTest, AnExceptionInACompletionIsLoggedAndTheThreadsLiveOn)
{
    std::mutex mutex;
    std::string logged;
    EngineLog::SetConsole(false);
    const int listener = EngineLog::AddListener([&](const std::string& message, const std::string&, LogKind) {
        const std::lock_guard lock(mutex);
        logged += message;
    });

    RawPeer peer;
    const auto waiter = Waiter::Make();
    // One lost thread could go unnoticed while others are left, so the throw is repeated.
    for (int i = 0; i < 5; ++i) {
        TcpSocket socket;
        const Operation operation = ConnectOperation(*waiter, peer.Port);
        // This replaces the callback that feeds Wait, so the loop below polls IsBusy instead.
        operation->Completed = [](const Operation&) { throw std::runtime_error("handler fell over"); };
        ASSERT_TRUE(socket.Connect(operation));
        while (IoThreads::IsBusy())
            std::this_thread::yield();
    }
    Connected(peer.Port);
    EngineLog::RemoveListener(listener);
    EngineLog::SetConsole(true);
    const std::lock_guard lock(mutex);
    EXPECT_NE(logged.find("handler fell over"), std::string::npos);
}

TEST_F(TcpSocketTest, IsBusyWhileBytesAreOnTheirWay)
{
    TcpSocket listener;
    ASSERT_EQ(listener.Listen(0, 5), SocketError::Success);
    const auto accepting = Waiter::Make();
    ASSERT_TRUE(listener.Accept(accepting->Start()));
    const auto client = Connected(listener.LocalEndPoint().Port);
    const auto server = accepting->Wait()->AcceptedSocket;
    // Polls for about two seconds at most, since the threads may need a moment to go quiet; true
    // means that they did so in time.
    const auto settle = [] {
        for (int i = 0; i < 2000 && IoThreads::IsBusy(); ++i)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return !IoThreads::IsBusy();
    };
    EXPECT_TRUE(settle());

    const auto sending = Waiter::Make();
    ASSERT_TRUE(client->Send(sending->Start(100)));
    sending->Wait();
    // The pause gives a busy state that ends too early time to show.
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
    EXPECT_TRUE(IoThreads::IsBusy()); // sent, but nobody reads

    const auto receiving = Waiter::Make();
    ASSERT_TRUE(server->Receive(receiving->Start()));
    EXPECT_EQ(receiving->Wait()->BytesTransferred, 100u);
    EXPECT_TRUE(settle());

    client->Close();
    EXPECT_TRUE(IoThreads::IsBusy()); // the server has not heard of it yet
    ASSERT_TRUE(server->Receive(receiving->Start()));
    EXPECT_EQ(receiving->Wait()->BytesTransferred, 0u);
    EXPECT_TRUE(settle());

    // A chain of answers on the I/O threads is never mistaken for silence.
    const auto second = Connected(listener.LocalEndPoint().Port);
    ASSERT_TRUE(listener.Accept(accepting->Start()));
    const auto far = accepting->Wait()->AcceptedSocket;
    std::atomic<int> hops = 0;
    struct End {
        std::shared_ptr<TcpSocket> Socket;
        Operation In = std::make_shared<SocketOperation>();
        uint8_t Received = 0, Sent = 0;

        bool SendByte()
        {
            auto out = std::make_shared<SocketOperation>(); // the answer may come before the last send is complete
            out->Buffer = &Sent;
            out->Count = 1;
            return Socket->Send(out);
        }
    };
    End ends[2] { { second }, { far } };
    for (End& end : ends) {
        end.In->Buffer = &end.Received;
        end.In->Count = 1;
        end.In->Completed = [&](const Operation& in) {
            // Zero bytes mean that the connection is over, so the record is not posted again.
            if (in->BytesTransferred == 0)
                return;
            // The test sends the first byte and hops 1 to 1999 send one more each; hop 2000 sends
            // none, so the chain stops by itself.
            if (++hops < 2000)
                EXPECT_TRUE(end.SendByte());
            // The same record is posted again from within its own completion. An answer that
            // arrives earlier waits in the system's buffer.
            EXPECT_TRUE(end.Socket->Receive(in));
        };
        ASSERT_TRUE(end.Socket->Receive(end.In));
    }
    ASSERT_TRUE(ends[0].SendByte());
    // If IsBusy were false for a moment between two hops, this loop would leave early and the
    // count would fall short.
    while (IoThreads::IsBusy())
        std::this_thread::yield();
    EXPECT_EQ(hops, 2000);
    // The completions refer to hops and ends, so the threads must stop before these locals are
    // destroyed.
    IoThreads::Stop();
}

// Peers that reset, close at once, flood, drip or stay silent, while other threads send, receive, shut down and close.
TEST_F(TcpSocketTest, SurvivesHostilePeers)
{
    RawPeer peer;
    std::thread hostile([&] {
        std::vector<char> flood(300000, 'x');
        std::vector<int> silent;
        // Four callers with fifty connections each make 200; with a larger number here Accept
        // would wait for ever.
        for (int i = 0; i < 200; ++i) {
            const int handle = peer.Accept();
            switch (i % 5) {
            case 0:
                RawPeer::Reset(handle);
                break;
            case 1:
                close(handle);
                break;
            case 2:
                // MSG_DONTWAIT keeps this thread from blocking on a caller that does not read, and
                // MSG_NOSIGNAL turns a broken connection into an error instead of a signal.
                send(handle, flood.data(), flood.size(), MSG_NOSIGNAL | MSG_DONTWAIT);
                RawPeer::Reset(handle);
                break;
            case 3:
                for (int j = 0; j < 20; ++j)
                    send(handle, "x", 1, MSG_NOSIGNAL);
                shutdown(handle, SHUT_WR);
                silent.push_back(handle);
                break;
            default:
                silent.push_back(handle);
            }
        }
        for (const int handle : silent)
            close(handle);
    });

    std::atomic<int> posted = 0, completed = 0;
    std::vector<std::thread> callers;
    for (int caller = 0; caller < 4; ++caller) {
        callers.emplace_back([&] {
            for (int i = 0; i < 50; ++i) {
                const auto socket = std::make_shared<TcpSocket>();
                struct Buffers : SocketOwner {
                    std::vector<uint8_t> In = std::vector<uint8_t>(1000), Out = std::vector<uint8_t>(200000);
                };
                const auto buffers = std::make_shared<Buffers>();
                // Posts one operation and lets its completion post the same record again, until an
                // error, the end of the data or a refused post stops it.
                const auto loop = [&, buffers](std::vector<uint8_t>& bytes, bool (TcpSocket::*post)(const Operation&)) {
                    auto operation = std::make_shared<SocketOperation>();
                    operation->Buffer = bytes.data();
                    operation->Count = bytes.size();
                    operation->Owner = buffers;
                    // The callback holds the socket weakly, so it does not keep it alive by
                    // itself.
                    operation->Completed = [&, post, weak = std::weak_ptr(socket)](const Operation& done) {
                        ++completed;
                        const auto alive = weak.lock();
                        if (alive && done->Error == SocketError::Success && done->BytesTransferred > 0)
                            posted += (*alive.*post)(done);
                    };
                    // A refused post adds 0 and gets no completion, which keeps the two counts
                    // equal.
                    posted += (*socket.*post)(operation);
                };
                const auto waiter = Waiter::Make(1);
                ASSERT_TRUE(socket->Connect(ConnectOperation(*waiter, peer.Port)));
                waiter->Wait();
                loop(buffers->In, &TcpSocket::Receive);
                loop(buffers->Out, &TcpSocket::Send);
                // The pause grows from 0 to 980 microseconds, so the closes hit the traffic at
                // different stages.
                std::this_thread::sleep_for(std::chrono::microseconds(i * 20));
                std::thread second([&] { socket->Shutdown(), socket->Close(); });
                socket->Close();
                second.join();
            }
        });
    }
    for (std::thread& caller : callers)
        caller.join();
    hostile.join();
    // Completions may still be running until here, so the counts are final, and the locals they
    // refer to free to go, only after Stop.
    IoThreads::Stop();
    EXPECT_EQ(posted, completed); // each operation has exactly one completion
}
