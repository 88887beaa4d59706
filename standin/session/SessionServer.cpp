/*
 * Accepts clients over TCP, shakes hands with them and turns their bytes into packets for the
 * handlers in Events. The network's callbacks and the destructor share a State, whose lock lets
 * one handler run at a time. A client is first greeted, then gets its two numbers, then is
 * reported as connected; after that each receive takes out as many whole packets as have arrived.
 */
#include "standin/session/SessionServer.h"

#include <fstream>
#include <random>

#include "engine/basics/Random.h"
#include "net/PacketPostLoader.h"

using namespace Kuv::Net;

namespace {
constexpr int kMostClients = 64;
constexpr int kBufferSize = 65536;
constexpr int kFirstPort = 10000, kMostTries = 100;

// Any below those that the system gives to outgoing connections: one of these could hold it when the server comes back.
int ChoosePort()
{
    // Stays 0 when the file can't be read, and the result is then 0, which in TCP leaves the
    // choice to the system. With 32768 the port lies from 10000 to 32767.
    int end = 0;
    std::ifstream("/proc/sys/net/ipv4/ip_local_port_range") >> end;
    std::random_device source; // unlike in each of the programs that run at the same time
    return end > kFirstPort ? std::uniform_int_distribution(kFirstPort, end - 1)(source) : 0;
}

// type_identity_t keeps the arguments out of deduction, so Args come from the handler alone and
// the arguments convert to them.
template <class... Args>
void Tell(const std::function<void(Args...)>& handler, const std::type_identity_t<Args>&... args)
{
    if (handler)
        handler(args...);
}
} // namespace

SessionServer::SessionServer(Events events, uint16_t port, CmdCategory category)
    : _state(std::make_shared<State>())
{
    // Set before listening, as a client may come as soon as the server has started.
    _state->Handlers = std::move(events);
    // A given port is tried once; otherwise each try chooses a new one, up to 100.
    for (int tries = 1; !Listen(port ? port : ChoosePort(), category); ++tries) {
        if (port != 0 || tries == kMostTries)
            throw std::runtime_error("port " + std::to_string(port) + " is taken");
    }
}

bool SessionServer::Listen(int port, CmdCategory category)
{
    _server = std::make_shared<TcpServer>(category, port, kMostClients, kBufferSize, kBufferSize);
    // The callbacks share the state and don't hold this, so one that comes late still finds a
    // valid lock.
    _server->OnAccept.Add([state = _state](int, const auto& session) { Greet(*state, ClientSession(session)); });
    _server->OnReceive.Add([state = _state](int, const auto& session) { Receive(*state, session); });
    _server->OnDisconnect.Add([state = _state](int, const auto& session) {
        const std::lock_guard lock(state->Lock);
        Tell(state->Handlers.Closed, ClientSession(session));
    });
    return _server->Start();
}

SessionServer::~SessionServer()
{
    {
        // Waits for a running handler, then removes them all, so none is called after destruction.
        // Stop comes after the lock is released, as callbacks that it may wait for need the lock.
        const std::lock_guard lock(_state->Lock);
        _state->Handlers = {};
    }
    _server->Stop();
}

void SessionServer::Greet(State& state, const ClientSession& client)
{
    const std::lock_guard lock(state.Lock);
    // A handler for Accepted takes over the greeting, so the handshake is then up to it.
    if (state.Handlers.Accepted)
        state.Handlers.Accepted(client);
    else
        ShakeHands(state, client);
}

void SessionServer::ShakeHands(State& state, const ClientSession& client)
{
    Random random;
    // Greet already holds this lock when it calls here, so the mutex must be recursive.
    const std::lock_guard lock(state.Lock); // nothing is received before the numbers are in place
    client.ShakeHands(uint16_t(random.Range(0, 65536)), uint16_t(random.Range(0, 65536)));
    Tell(state.Handlers.Connected, client);
}

void SessionServer::Receive(State& state, const std::shared_ptr<AcceptSession>& session)
{
    const std::lock_guard lock(state.Lock);
    // One receive can bring several packets, or only part of one.
    while (TakePacket(state, session)) { }
}

bool SessionServer::TakePacket(State& state, const std::shared_ptr<AcceptSession>& session)
{
    KuvCommonHead::Wire bytes;
    // Tested anew for each packet, since a handler may have disconnected the client.
    if (session->State() != NetState::Connected || session->RecvStream.ReadableData() < bytes.size())
        return false;
    session->RecvStream.Read(bytes);
    NetCommand packet;
    packet.Header = KuvCommonHead(bytes);
    packet.Unique = session->SID;
    if (session->RecvStream.ReadableData() < packet.Header.BodyLength) {
        // The body isn't complete: with 60 of 100 bytes there, the header is put back, and the
        // next receive reads it again.
        session->RecvStream.ReadBackSeek(bytes.size());
        return false;
    }
    if (session->GetRecvSeq() != packet.Header.Seq)
        throw std::runtime_error("a packet of another sequence"); // which closes the session
    PacketPostLoader::Load(packet.Header, session->RecvStream, session->GetDecryptor(), packet.Param);
    Tell(state.Handlers.Received, ClientSession(session), packet);
    return true;
}
