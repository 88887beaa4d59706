#pragma once
#include <gmock/gmock.h>

#include "engine/core/App.h"
#include "net/NetworkManager.h"
#include "net/NetworkPacketDispatcherHandler.h"
#include "protocol/Command.h"
#include "protocol/LoginMessages.h"
#include "protocol/ProfileMessages.h"
#include "protocol/TableListMessages.h"
#include "standin/game/StandIn.h"

inline int16_t Code(ResultCode result) { return int16_t(result); }

// The client's two links, and nothing of the client behind them.
class StandInTest : public testing::Test {
protected:
    StandInTest()
    {
        for (NetworkManager* link : { &login, &game })
            link->Init({ "Test", 65536, 65536, 10, 0 });
        Keep(login, serverInfo);
        Keep(game, created);
        Keep(game, loggedIn);
        Keep(game, profile);
        Keep(game, tables);
        Keep(game, bankroll);
        Keep(game, linked);
    }

    template <class T> void Keep(NetworkManager& link, std::optional<T>& last)
    {
        link.packetHandler->RegisterDispatcher(uint32_t(T::Wire.Number), [&](const Kuv::Net::NetCommand& command) {
            last = HoldemRecvPacket<T>::Parse(command);
            order.push_back(NameOf(T::Wire.Number));
        });
    }
    template <class T> void Send(NetworkManager& link, T message)
    {
        HoldemPacket<T> packet(std::move(message));
        packet.FinalizeMark();
        link.SendPacket(packet);
        app.Step(0.1);
    }
    void Connect(NetworkManager& link, int port)
    {
        link.Disconnect(HoldemDisconnectReason::Reconnect);
        link.Connect("127.0.0.1", port);
        app.Step(0.1);
    }
    // As far as the servers let it come.
    void LogIn(StandIn& servers, const std::string& key = "")
    {
        order.clear();
        serverInfo.reset();
        loggedIn.reset();
        Connect(login, servers.LoginPort());
        Send(login, Request::ServerInfo { .Version = "1.0", .AccessKey = key });
        if (!serverInfo || serverInfo->ResultCode != Code(ResultCode::Success))
            return;
        Connect(game, serverInfo->ServerPort);
        if (key.empty())
            Send(game, Request::CreateAccount { .AccessKey = serverInfo->AccessKey });
        else
            Send(game, Request::LoginAccount { .AccessKey = serverInfo->AccessKey });
    }

    App app;
    NetworkManager& login = SceneObject::Create().AddComponent<NetworkManager>();
    NetworkManager& game = SceneObject::Create().AddComponent<NetworkManager>();

    std::vector<std::string> order;
    std::optional<Response::ServerInfo> serverInfo;
    std::optional<Response::CreateAccount> created;
    std::optional<Response::LoginAccount> loggedIn;
    std::optional<Response::LoginHoldemGame> profile;
    std::optional<Notify::HoldemPlayTableList> tables;
    std::optional<Notify::UserChangeBankroll> bankroll;
    std::optional<Response::LinkAccount> linked;
};
