/*
 * Compares the engine's TcpSocket with bare asio by sending a message and waiting until all of it
 * has come back. Echo is the far end, on a thread of its own, and serves one connection until that
 * closes. In both benchmarks completions arrive on other threads and wake the measuring one
 * through atomic flags. The client's socket must be closed before Echo is destroyed, as its
 * destructor waits for the thread.
 */
#include "engine/net/TcpSocket.h"

#include <asio.hpp>
#include <atomic>
#include <benchmark/benchmark.h>
#include <thread>

#include "engine/net/IoThreads.h"

// Messages of 64 KB there and back over loopback; the far end is the same for both.
namespace {
constexpr size_t kMessage = 64 * 1024;

class Echo {
public:
    // Port 0 lets the system choose a free one, which Port() then tells. The thread uses the
    // context and the acceptor at once, so it is declared after them.
    Echo()
        : _acceptor(_context, { asio::ip::address_v4::loopback(), 0 })
        , _thread([this] {
            asio::ip::tcp::socket socket = _acceptor.accept();
            socket.set_option(asio::ip::tcp::no_delay(true));
            std::vector<char> bytes(kMessage);
            std::error_code error;
            while (!error) {
                asio::read(socket, asio::buffer(bytes), error);
                if (!error)
                    asio::write(socket, asio::buffer(bytes), error);
            }
        })
    {
    }
    ~Echo() { _thread.join(); }
    uint16_t Port() { return _acceptor.local_endpoint().port(); }

private:
    asio::io_context _context;
    asio::ip::tcp::acceptor _acceptor;
    std::thread _thread;
};

void BareAsio(benchmark::State& state)
{
    Echo echo;
    asio::io_context context;
    // Keeps run() from returning while no operation is pending, as before the first message.
    auto work = asio::make_work_guard(context);
    std::thread first([&] { context.run(); }), second([&] { context.run(); });
    asio::ip::tcp::socket socket(context);
    socket.connect({ asio::ip::address_v4::loopback(), echo.Port() });
    socket.set_option(asio::ip::tcp::no_delay(true));

    std::vector<char> out(kMessage), in(kMessage);
    std::atomic<bool> arrived = false;
    for (auto _ : state) {
        arrived = false;
        asio::async_read(socket, asio::buffer(in), [&](std::error_code, size_t) {
            arrived = true;
            arrived.notify_one();
        });
        asio::async_write(socket, asio::buffer(out), [](std::error_code, size_t) {});
        arrived.wait(false);
    }
    // Counts both directions: 128 KB a round.
    state.SetBytesProcessed(int64_t(state.iterations() * kMessage * 2));
    // Closing ends Echo's loop, and dropping the guard lets both threads leave run(), so that the
    // joins return.
    socket.close();
    work.reset();
    first.join();
    second.join();
}

void OurSocket(benchmark::State& state)
{
    Echo echo;
    std::vector<uint8_t> out(kMessage), in(kMessage);
    std::atomic<bool> arrived = false, sent = false;
    const auto signal = [](std::atomic<bool>& flag) {
        flag = true;
        flag.notify_one();
    };

    const auto socket = std::make_shared<TcpSocket>();
    const auto receive = std::make_shared<SocketOperation>(), send = std::make_shared<SocketOperation>();
    // 0x7F000001 is 127.0.0.1.
    send->RemoteEndPoint = { 0x7F000001, echo.Port() };
    // The operation serves for the connecting and later for the sending, so this callback reports
    // both.
    send->Completed = [&](const auto&) { signal(sent); };
    bool posted = socket->Connect(send);
    sent.wait(false);

    send->Buffer = out.data();
    send->Count = kMessage;
    receive->Buffer = in.data();
    // A receive may bring just a part. If 40,000 of the 65,536 bytes arrive, the offset becomes
    // 40,000, the count 25,536, and the same operation is posted again. Zero bytes mean that
    // nothing more comes, so the waiting thread is woken then too.
    receive->Completed = [&](const std::shared_ptr<SocketOperation>& done) {
        done->Offset += done->BytesTransferred;
        done->Count = kMessage - done->Offset;
        if (done->BytesTransferred == 0 || done->Count == 0)
            signal(arrived);
        else
            posted &= socket->Receive(done);
    };
    for (auto _ : state) {
        // Cleared before the operations are posted, as they may complete at once on another
        // thread.
        arrived = sent = false;
        receive->Offset = 0;
        receive->Count = kMessage;
        posted &= socket->Receive(receive) && socket->Send(send);
        arrived.wait(false);
        // The next round uses the same send operation again, so this one must have completed.
        sent.wait(false);
    }
    if (!posted || in != out)
        state.SkipWithError("the connection broke");
    state.SetBytesProcessed(int64_t(state.iterations() * kMessage * 2));
    socket->Close();
    IoThreads::Stop();
}

BENCHMARK(BareAsio)->UseRealTime();
BENCHMARK(OurSocket)->UseRealTime();
} // namespace
