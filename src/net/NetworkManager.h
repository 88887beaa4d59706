#pragma once
#include "engine/core/Component.h"
#include "net/KuvPacket.h"
#include "protocol/GameTypes.h"

class NetworkEventObserver;
class NetworkPacketDispatcherHandler;
namespace Kuv::Net {
class CommandClient;
class ConnectSession;
} // namespace Kuv::Net

// One of the client's links to a server. Everything that its sockets bring reaches the main thread here, frame by
// frame.
class NetworkManager : public Component {
public:
    struct InitDesc {
        std::string category; // the link's name
        int sendBufferSize = 0;
        int receiveBufferSize = 0;
        int maxCommandQueueCount = 0; // expected; at least 1
        float maxSecsMoveFrameDelayed = 0; // so long after a pause only one command runs a frame
    };

    void Init(InitDesc desc);

    // The outcome comes later: onApproved, or a session that is idle again. Ignored while connected.
    void Connect(const std::string& serverIp, int serverPort);
    // Also ends a connect under way.
    void Disconnect(HoldemDisconnectReason reason);
    // Logs and drops a packet that cannot be sent now.
    void SendPacket(Kuv::Net::KuvPacket& packet);

    bool IsValidSession() const { return _connectSession != nullptr; }
    bool IsIdle() const;
    bool IsConnected() const;
    bool HasHandledAll() const; // that has come so far
    // Closed, and everything that came over it has been handled.
    bool IsOver() const { return !IsConnected() && HasHandledAll(); }
    bool CanSend() const;
    const std::string& category() const { return _desc.category; }

    Event<> onApproved; // the server's handshake is done, and packets may be sent
    Ref<NetworkPacketDispatcherHandler> packetHandler;

private:
    void OnCreated() override;
    void OnDestroyed() override;
    void OnAppPause(bool paused) override;

    Routine UpdateFrame();
    void CheckNetworkState();
    void LogError(int error, const std::string& session) const;
    bool IsMoveFrameDelayed();
    void MoveFrame();

    InitDesc _desc;
    std::shared_ptr<Kuv::Net::CommandClient> _clientInstance;
    std::shared_ptr<Kuv::Net::ConnectSession> _connectSession; // the last one, also when it is closed
    std::shared_ptr<NetworkEventObserver> _networkEventObserver;
    bool _packetSendingApproved = false;
    bool _moveFrameDelayed = false;
    double _startTimeMoveFrameDelayed = 0; // in real time
};
