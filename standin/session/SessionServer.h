#pragma once
#include "net/NetCommand.h"
#include "net/TcpServer.h"
#include "standin/session/ClientSession.h"

// Listens for clients, shakes hands with each and cuts what it sends into packets.
class SessionServer {
public:
    // Called on socket threads, but never two at once.
    struct Events {
        std::function<void(ClientSession client)> Accepted; // calls ShakeHands when it likes; else that comes at once
        std::function<void(ClientSession client)> Connected; // packets may be sent
        std::function<void(ClientSession client, const Kuv::Net::NetCommand& packet)> Received;
        std::function<void(ClientSession client)> Closed;
    };

    // Port 0 takes a free one. Throws when the port is taken.
    explicit SessionServer(
        Events events, uint16_t port = 0, Kuv::Net::CmdCategory category = Kuv::Net::CmdCategory::GAMESERVER);
    // No event comes after this.
    ~SessionServer();

    // The first packet, which lets the client send.
    void ShakeHands(const ClientSession& client) { ShakeHands(*_state, client); }

    uint16_t Port() const { return _server->Acceptors().front()->ListenPort(); }
    size_t ClientCount() const { return _server->ActiveSessionList.Sessions().size(); }

private:
    // Outlives the server while a socket thread still uses it.
    struct State {
        std::recursive_mutex Lock; // answering may close a session, which is an event as well
        Events Handlers;
    };
    bool Listen(int port, Kuv::Net::CmdCategory category); // false when it is taken
    static void Greet(State& state, const ClientSession& client);
    static void ShakeHands(State& state, const ClientSession& client);
    static void Receive(State& state, const std::shared_ptr<Kuv::Net::AcceptSession>& session);
    static bool TakePacket(State& state, const std::shared_ptr<Kuv::Net::AcceptSession>& session);

    const std::shared_ptr<State> _state;
    std::shared_ptr<Kuv::Net::TcpServer> _server;
};
