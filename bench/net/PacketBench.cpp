/*
 * Compares the cost of receiving packets through CommandClient with that of a small client written
 * directly on asio, OpenSSL and zlib. A Server codes the entire stream beforehand and then, on its
 * own thread, writes one round of 20,000 packets each time NextRound is called. The client under
 * test takes packets until the round is complete, and the benchmark then asks for the next. A
 * first round goes untimed, and the processor time of the server's thread is subtracted from that
 * of the process.
 */
#include <asio.hpp>
#include <atomic>
#include <benchmark/benchmark.h>
#include <cstdlib>
#include <cstring>
#include <ctime>
#include <new>
#include <openssl/evp.h>
#include <thread>
#include <zlib.h>

#include "engine/net/IoThreads.h"
#include "net/CommandClient.h"
#include "net/CommandTable.h"
#include "net/PacketPreLoader.h"

// Packets of 200 bytes from a server to their handlers. The server is the same for all: it writes what was coded
// before.

static std::atomic<size_t> allocations = 0;
// Replaces the global operator for the whole program, so allocations on every thread are counted,
// including those of the libraries that use new. The counter is atomic because several threads
// allocate at once.
void* operator new(size_t size)
{
    ++allocations;
    if (void* memory = std::malloc(size))
        return memory;
    throw std::bad_alloc();
}
// Both forms must be replaced along with new, as the memory comes from malloc and has to go back
// through free.
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }

namespace {
using namespace Kuv::Net;

constexpr size_t kBody = 200;
constexpr int kPackets = 20000; // a round
constexpr uint16_t kCommand = 200;
constexpr const char *kKey = "0000000000000017", *kVector = "0000000000004711";

Bytes MakeBody(int number)
{
    Bytes body(kBody);
    for (size_t i = 0; i < kBody; ++i)
        body[i] = uint8_t("a hand of poker "[i % 16] + (i % 40 == 0 ? number : 0));
    return body;
}

double Seconds(clockid_t clock)
{
    timespec time;
    clock_gettime(clock, &time);
    return double(time.tv_sec) + 1e-9 * double(time.tv_nsec);
}

class Server {
public:
    // Everything is coded here, before the thread starts, so Serve can read _stream and _ends
    // without a lock.
    Server(int flags, int rounds)
    {
        // The two numbers are those that kKey and kVector hold, padded with zeros to sixteen
        // digits; keep them in step.
        const std::string_view text = "17|4711";
        KuvCommonHead handshake;
        Append(handshake, Bytes(text.begin(), text.end()));
        Kuv::Common::Well512Random sequence(4711);
        // One encryptor serves all packets, and its chain runs on from each to the next. A
        // receiver must therefore decrypt them in the order of the stream and leave none out.
        AesCbcChain encryptor(AesCbcChain::Direction::Encrypt, AsBytes(kKey), AsBytes(kVector));
        for (int i = 0; i < kPackets * rounds; ++i) {
            KuvCommonHead head(2, kCommand);
            head.PacketFlag = KuvCommonHead::Flag(flags);
            head.Seq = uint16_t(sequence.Next(1, 65535));
            Bytes body = MakeBody(i);
            PacketPreLoader::Load(head, body, &encryptor);
            Append(head, body);
            // Marks where a round ends in the stream. The first round also contains the handshake,
            // which was appended before it.
            if ((i + 1) % kPackets == 0)
                _ends.push_back(_stream.size());
        }
        _thread = std::thread([this] { Serve(); });
    }
    // Serve returns after all rounds were asked for and the client has closed its connection.
    // Asking for fewer rounds, or keeping the client open, would block here for good.
    ~Server() { _thread.join(); }
    uint16_t Port() { return _acceptor.local_endpoint().port(); }
    // What the process has worked, without this server.
    double ClientSeconds()
    {
        clockid_t clock;
        // The clock belongs to the running thread, so this has to be called before the client
        // closes and lets Serve end.
        pthread_getcpuclockid(_thread.native_handle(), &clock);
        return Seconds(CLOCK_PROCESS_CPUTIME_ID) - Seconds(clock);
    }
    void NextRound()
    {
        ++_asked;
        _asked.notify_one();
    }

private:
    void Append(const KuvCommonHead& head, const Bytes& body)
    {
        KuvCommonHead whole = head;
        // Set at the last moment, because coding may have changed the body's size. The field has
        // 16 bits, so a body may have at most 65,535 bytes.
        whole.BodyLength = uint16_t(body.size());
        const auto bytes = whole.GetBytes();
        _stream.insert(_stream.end(), bytes.begin(), bytes.end());
        _stream.insert(_stream.end(), body.begin(), body.end());
    }
    void Serve()
    {
        asio::ip::tcp::socket socket = _acceptor.accept();
        size_t sent = 0;
        std::error_code error;
        for (size_t round = 0; round < _ends.size(); ++round) {
            // Round 0 waits while _asked is 0 and is written once it is 1. The loop tests again
            // after each wake, since a wait may end before the count is high enough.
            while (_asked <= int(round))
                _asked.wait(int(round));
            // With an error code asio doesn't throw; an exception that left this thread would end
            // the process.
            asio::write(socket, asio::buffer(_stream.data() + sent, _ends[round] - sent), error);
            sent = _ends[round];
        }
        char end;
        socket.read_some(asio::buffer(&end, 1), error); // until the client closes
    }

    Bytes _stream;
    std::vector<size_t> _ends; // of the rounds
    asio::io_context _context;
    // Port 0 lets the system choose a free one, which Port() reports. The acceptor listens from
    // its construction on, so a client may connect before the thread reaches accept.
    asio::ip::tcp::acceptor _acceptor { _context, { asio::ip::address_v4::loopback(), 0 } };
    std::atomic<int> _asked = 0;
    std::thread _thread;
};

// Each Server is built with one round more, for the untimed one: 21 rounds of 20,000 make 420,000
// packets, of which 400,000 are measured.
constexpr int kRounds = 20;
constexpr std::chrono::microseconds kFrame(50); // shortened, so that waiting doesn't count for much

// The processor's time is the better measure on a busy machine.
void Report(benchmark::State& state, double seconds)
{
    const int64_t packets = state.iterations() * kPackets;
    state.counters["work/packet"] = seconds / double(packets);
    state.SetItemsProcessed(packets);
}

// All that has come is taken, then there is other work, until the round is over.
void TakeInFrames(const std::function<bool()>& take)
{
    // The condition does the work: take handles what is there and returns true once its round is
    // complete, in which case there is no sleep.
    while (!take())
        std::this_thread::sleep_for(kFrame);
}

void OurLink(benchmark::State& state)
{
    Server server(int(state.range(0)), kRounds + 1);
    int received = 0;
    // The handler holds a reference to a local variable, so it must be taken out of the table
    // before this function returns. As received is a plain int, the handler has to run on the
    // thread that calls MoveFrame.
    CommandTable::CommandTable_().AddCmdTable(CmdCategory::DEFAULT, kCommand, [&](const NetCommand& command) {
        ++received;
        benchmark::DoNotOptimize(command.Body().back());
    });
    const auto client = std::make_shared<CommandClient>(65536, 65536, 100);
    client->Start();
    client->Connect("Game", "127.0.0.1", server.Port());
    const auto takeRound = [&] {
        TakeInFrames([&] {
            while (client->MoveFrame()) { }
            client->GoOnReceiving(true);
            return received >= kPackets;
        });
        // No packet can be lost by this reset, as the server writes nothing more until the next
        // round is asked for.
        received = 0;
    };
    // Once all wait at the same time, the pools are warm.
    server.NextRound();
    std::this_thread::sleep_for(std::chrono::milliseconds(500));
    takeRound();
    const size_t before = allocations;
    const double secondsBefore = server.ClientSeconds();
    for (auto _ : state) {
        server.NextRound();
        takeRound();
    }
    // The difference covers the timed rounds: 800,000 allocations over 400,000 packets would give
    // 2.
    state.counters["allocations/packet"] = double(allocations - before) / double(kPackets * state.iterations());
    Report(state, server.ClientSeconds() - secondsBefore);
    // Comes after the last reading of the clock, and before the server's destructor, which waits
    // for the connection to close.
    client->Stop();
    CommandTable::CommandTable_().DelCmdTable(CmdCategory::DEFAULT, kCommand);
    IoThreads::Stop();
}

// The same with nothing but the libraries, written for this very stream: one thread reads, decodes and handles.
class BareClient {
public:
    BareClient(uint16_t port, bool isCoded)
        : _isCoded(isCoded)
    {
        _socket.connect({ asio::ip::address_v4::loopback(), port });
        EVP_DecryptInit_ex(_cipher, EVP_aes_128_cbc(), nullptr, AsBytes(kKey).data(), AsBytes(kVector).data());
        // With padding on, OpenSSL would hold back the last block of each packet until a final
        // call, which is never made here. Without it, every body must be a multiple of 16 bytes.
        EVP_CIPHER_CTX_set_padding(_cipher, 0);
        // Negative window bits mean raw deflate data without zlib's own head and checksum, as an
        // archive entry stores it.
        inflateInit2(&_inflater, -MAX_WBITS);
        Receive();
    }
    ~BareClient()
    {
        EVP_CIPHER_CTX_free(_cipher);
        inflateEnd(&_inflater);
    }

    void TakeRound()
    {
        TakeInFrames([this] {
            // Runs the handlers that are ready on this thread and returns without waiting, so the
            // counters need no lock.
            _context.poll();
            return _received >= kPackets;
        });
        _received = 0;
    }

private:
    void Receive()
    {
        _socket.async_read_some(
            asio::buffer(_bytes.data() + _filled, _bytes.size() - _filled), [this](std::error_code, size_t count) {
                _filled += count;
                TakePackets();
                // A count of zero means that the connection closed or failed, and no further read
                // is started.
                if (count > 0)
                    Receive();
            });
    }
    void TakePackets()
    {
        size_t place = 0;
        KuvCommonHead::Wire head;
        while (_filled - place >= head.size()) {
            std::copy_n(_bytes.begin() + ptrdiff_t(place), head.size(), head.begin());
            const KuvCommonHead packet(head);
            // The body hasn't come completely; the head stays in the buffer too and is read again
            // next time.
            if (_filled - place < head.size() + packet.BodyLength)
                break;
            place += head.size();
            // Other commands, such as the handshake, are stepped over without being counted or
            // decrypted, which leaves the cipher's chain intact.
            if (packet.Command == kCommand) {
                Handle({ &_bytes[place], packet.BodyLength });
                ++_received;
            }
            place += packet.BodyLength;
        }
        // Moves the unfinished rest to the front. If packets took 220 bytes each and 700 were
        // filled, three would be handled, 40 bytes moved and _filled set to 40.
        std::copy(_bytes.begin() + ptrdiff_t(place), _bytes.begin() + ptrdiff_t(_filled), _bytes.begin());
        _filled -= place;
    }
    void Handle(ByteView body)
    {
        if (!_isCoded)
            return benchmark::DoNotOptimize(body.back());
        int length = 0;
        EVP_DecryptUpdate(_cipher, _packed.data(), &length, body.data(), int(body.size()));
        // An archive with one entry, whose head has 30 bytes.
        uint32_t sum, size;
        // The entry's checksum is at byte 14 and its unpacked size at byte 22, both little-endian,
        // and copied as such on a little-endian machine. Data begins at byte 30 only if the entry
        // has neither a name nor an extra field.
        std::memcpy(&sum, &_packed[14], sizeof sum);
        std::memcpy(&size, &_packed[22], sizeof size);
        // Makes the inflater ready for the next packet while keeping its memory, so no packet pays
        // for a new one.
        inflateReset(&_inflater);
        _inflater.next_in = &_packed[30];
        // This also counts the archive's directory behind the data; inflate stops by itself where
        // the compressed stream ends.
        _inflater.avail_in = uInt(length - 30);
        _inflater.next_out = _plain.data();
        _inflater.avail_out = size;
        if (inflate(&_inflater, Z_FINISH) != Z_STREAM_END || crc32_z(0, _plain.data(), size) != sum)
            std::abort();
        benchmark::DoNotOptimize(_plain[size - 1]);
    }

    const bool _isCoded;
    asio::io_context _context;
    asio::ip::tcp::socket _socket { _context };
    Bytes _bytes = Bytes(65536), _packed = Bytes(65536), _plain = Bytes(65536);
    size_t _filled = 0;
    int _received = 0;
    EVP_CIPHER_CTX* const _cipher = EVP_CIPHER_CTX_new();
    z_stream _inflater {};
};

void BareLibraries(benchmark::State& state)
{
    Server server(int(state.range(0)), kRounds + 1);
    // Declared after the server and so destroyed first, which closes the connection that the
    // server's destructor waits for.
    BareClient client(server.Port(), state.range(0) != 0);
    server.NextRound();
    client.TakeRound();
    const double before = server.ClientSeconds();
    for (auto _ : state) {
        server.NextRound();
        client.TakeRound();
    }
    Report(state, server.ClientSeconds() - before);
}

// The argument is the packet flag, once plain and once compressed and encrypted. The iterations
// must stay fixed at kRounds, because the server has coded just that many rounds and the untimed
// one.
#define BENCH(function)                                                                                                \
    BENCHMARK(function)->Arg(KuvCommonHead::None)->Arg(KuvCommonHead::CompEncry)->Iterations(kRounds)->UseRealTime()
BENCH(BareLibraries);
BENCH(OurLink);
} // namespace
