#pragma once
#include "base/shared/SingletonComponent.h"
#include "net/HoldemPacket.h"
#include "net/NetworkManager.h"

class GameLogin;

// The client's link to the game server, over which every feature sends:
//
//   GameClient::Instance()->SendPacket(Request::ChangeName { .Name = name });
class GameClient : public SingletonComponent<GameClient> {
public:
    void Init(); // once, when the game data is open
    Event<> onInit; // whoever handles messages registers now

    GameLogin* gameLogin(); // there before Init, so that others can wait for logins
    NetworkManager* gameNetworkManager() const { return _gameNetworkManager.Get(); }

    // A new login from the start.
    void Login();
    // What cannot be sent now is logged and dropped.
    void SendPacket(Kuv::Net::KuvPacket& packet);
    template <class T>
    requires requires { T::Wire; }
    void SendPacket(T message)
    {
        HoldemPacket<T> packet(std::move(message));
        packet.FinalizeMark();
        SendPacket(packet);
    }

private:
    void OnCreated() override;

    Ref<GameLogin> _gameLogin;
    Ref<NetworkManager> _gameNetworkManager;
};
extern template class SingletonComponent<GameClient>;
