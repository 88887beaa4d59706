/*
 * Owns the connection to the game server and passes outgoing packets to it. OnCreated adds the
 * network manager; Init sets it up from the global data table, hands it to the login and only then
 * fires onInit, so handlers register on a connection that is configured.
 */
#include "client/GameClient.h"

#include "client/login/GameLogin.h"
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"

template class SingletonComponent<GameClient>;

static constexpr float kResumeThrottle = 5; // seconds

void GameClient::OnCreated()
{
    SingletonComponent::OnCreated();
    _gameNetworkManager = &Object().AddComponent<NetworkManager>();
}

GameLogin* GameClient::gameLogin()
{
    // Made on first use, by whoever asks first, so OnCreated needn't add it.
    if (!_gameLogin)
        _gameLogin = &Object().GetOrAddComponent<GameLogin>();
    return _gameLogin.Get();
}

void GameClient::Init()
{
    GlobalDataTableScript& settings = *GameScript::globalData;
    _gameNetworkManager->Init({ .category = "Game",
        .sendBufferSize = settings.GetInt("CLIENT_SEND_BUF_SIZE"),
        .receiveBufferSize = settings.GetInt("CLIENT_RECV_BUF_SIZE"),
        .maxCommandQueueCount = settings.GetInt("CLIENT_MAX_COMMAND_QUEUE_COUNT"),
        .maxSecsMoveFrameDelayed = kResumeThrottle });
    gameLogin()->Init(*_gameNetworkManager);
    onInit();
}

void GameClient::Login() { gameLogin()->ForceRelogin(); }

void GameClient::SendPacket(Kuv::Net::KuvPacket& packet)
{
    if (_gameNetworkManager)
        _gameNetworkManager->SendPacket(packet);
}
