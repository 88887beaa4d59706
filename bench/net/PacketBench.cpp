#include <asio.hpp>
#include <atomic>
#include <benchmark/benchmark.h>
#include <cstdlib>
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
void* operator new(size_t size)
{
    ++allocations;
    if (void* memory = std::malloc(size))
        return memory;
    throw std::bad_alloc();
}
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

class Server {
public:
    Server(int flags, int rounds)
    {
        const std::string_view text = "17|4711";
        KuvCommonHead handshake;
        Append(handshake, Bytes(text.begin(), text.end()));
        Kuv::Common::Well512Random sequence(4711);
        AesCbcChain encryptor(AesCbcChain::Direction::Encrypt, AsBytes(kKey), AsBytes(kVector));
        for (int i = 0; i < kPackets * rounds; ++i) {
            KuvCommonHead head(2, kCommand);
            head.PacketFlag = KuvCommonHead::Flag(flags);
            head.Seq = uint16_t(sequence.Next(1, 65535));
            Bytes body = MakeBody(i);
            PacketPreLoader::Load(head, body, &encryptor);
            Append(head, body);
            if ((i + 1) % kPackets == 0)
                _ends.push_back(_stream.size());
        }
        _thread = std::thread([this] { Serve(); });
    }
    ~Server() { _thread.join(); }
    uint16_t Port() { return _acceptor.local_endpoint().port(); }
    void NextRound()
    {
        ++_asked;
        _asked.notify_one();
    }

private:
    void Append(const KuvCommonHead& head, const Bytes& body)
    {
        KuvCommonHead whole = head;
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
            while (_asked <= int(round))
                _asked.wait(int(round));
            asio::write(socket, asio::buffer(_stream.data() + sent, _ends[round] - sent), error);
            sent = _ends[round];
        }
        char end;
        socket.read_some(asio::buffer(&end, 1), error); // until the client closes
    }

    Bytes _stream;
    std::vector<size_t> _ends; // of the rounds
    asio::io_context _context;
    asio::ip::tcp::acceptor _acceptor { _context, { asio::ip::address_v4::loopback(), 0 } };
    std::atomic<int> _asked = 0;
    std::thread _thread;
};

constexpr int kRounds = 20;
constexpr std::chrono::microseconds kFrame(50); // shortened, so that waiting doesn't count for much

void OurLink(benchmark::State& state)
{
    Server server(int(state.range(0)), kRounds + 1);
    int received = 0;
    CommandTable::CommandTable_().AddCmdTable(CmdCategory::DEFAULT, kCommand, [&](const NetCommand& command) {
        ++received;
        benchmark::DoNotOptimize(command.Body().back());
    });
    const auto client = std::make_shared<CommandClient>(65536, 65536, 100);
    client->Start();
    client->Connect("Game", "127.0.0.1", server.Port());
    const auto takeRound = [&] {
        // As in a frame: all that has come is taken, then there is other work.
        for (;; std::this_thread::sleep_for(kFrame)) {
            while (client->MoveFrame()) { }
            client->GoOnReceiving(true);
            if (received >= kPackets)
                break;
        }
        received = 0;
    };
    // Once all wait at the same time, the pools are warm.
    server.NextRound();
    std::this_thread::sleep_for(std::chrono::milliseconds(500));
    takeRound();
    const size_t before = allocations;
    for (auto _ : state) {
        server.NextRound();
        takeRound();
    }
    state.counters["allocations/packet"] = double(allocations - before) / double(kPackets * state.iterations());
    state.SetItemsProcessed(state.iterations() * kPackets);
    client->Stop();
    CommandTable::CommandTable_().DelCmdTable(CmdCategory::DEFAULT, kCommand);
    IoThreads::Stop();
}

// Reads each head and each body with a call of its own.
void BareAsio(benchmark::State& state)
{
    Server server(0, kRounds);
    asio::io_context context;
    asio::ip::tcp::socket socket(context);
    socket.connect({ asio::ip::address_v4::loopback(), server.Port() });
    KuvCommonHead::Wire bytes;
    Bytes body(SharedConst::MAX_BODY_LENGTH);
    int received = 0;
    std::function<void()> readHead = [&] {
        asio::async_read(socket, asio::buffer(bytes), [&](std::error_code, size_t) {
            asio::async_read(
                socket, asio::buffer(body.data(), KuvCommonHead(bytes).BodyLength), [&](std::error_code, size_t) {
                    received += KuvCommonHead(bytes).Command == kCommand;
                    if (received < kPackets)
                        readHead();
                });
        });
    };
    for (auto _ : state) {
        received = 0;
        server.NextRound();
        readHead();
        context.restart();
        context.run();
    }
    state.SetItemsProcessed(state.iterations() * kPackets);
    socket.close();
}

// Decodes the same bodies, without a network or packets around them.
void BareLibraries(benchmark::State& state)
{
    std::vector<Bytes> bodies;
    AesCbcChain encryptor(AesCbcChain::Direction::Encrypt, AsBytes(kKey), AsBytes(kVector));
    for (int i = 0; i < kPackets; ++i) {
        Bytes packed(1000), body = MakeBody(i);
        z_stream stream {};
        deflateInit2(&stream, SharedConst::PACKET_COMPRESS_LEVEL, Z_DEFLATED, -MAX_WBITS, 8, Z_DEFAULT_STRATEGY);
        stream.next_in = body.data();
        stream.avail_in = uInt(body.size());
        stream.next_out = packed.data();
        stream.avail_out = uInt(packed.size());
        deflate(&stream, Z_FINISH);
        packed.resize(stream.total_out);
        deflateEnd(&stream);
        bodies.push_back(encryptor.Run(packed));
    }
    EVP_CIPHER_CTX* const cipher = EVP_CIPHER_CTX_new();
    Bytes packed(1000), plain(kBody);
    for (auto _ : state) {
        const uint8_t* vector = AsBytes(kVector).data();
        for (const Bytes& body : bodies) {
            int length = 0, last = 0;
            EVP_DecryptInit_ex(cipher, EVP_aes_128_cbc(), nullptr, AsBytes(kKey).data(), vector);
            EVP_DecryptUpdate(cipher, packed.data(), &length, body.data(), int(body.size()));
            EVP_DecryptFinal_ex(cipher, packed.data() + length, &last);
            vector = body.data() + body.size() - 16;
            z_stream stream {};
            inflateInit2(&stream, -MAX_WBITS);
            stream.next_in = packed.data();
            stream.avail_in = uInt(length + last);
            stream.next_out = plain.data();
            stream.avail_out = kBody;
            if (inflate(&stream, Z_FINISH) != Z_STREAM_END)
                state.SkipWithError("not the body");
            inflateEnd(&stream);
        }
    }
    EVP_CIPHER_CTX_free(cipher);
    state.SetItemsProcessed(state.iterations() * kPackets);
}

BENCHMARK(BareAsio)->Iterations(kRounds)->UseRealTime();
BENCHMARK(OurLink)->Arg(KuvCommonHead::None)->Iterations(kRounds)->UseRealTime();
BENCHMARK(BareLibraries)->Iterations(kRounds)->UseRealTime();
BENCHMARK(OurLink)->Arg(KuvCommonHead::CompEncry)->Iterations(kRounds)->UseRealTime();
} // namespace
