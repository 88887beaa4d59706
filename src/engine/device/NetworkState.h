#pragma once
#include "engine/core/Callbacks.h"
#include "engine/device/LaterCalls.h"

class HostSetup;

// Whether the machine has any usable network but its own loopback. An isolated client takes it for connected.
class NetworkState {
public:
    explicit NetworkState(const HostSetup& setup);

    bool IsConnected() const { return _isConnected; }
    Event<> OnChange;

private:
    void Watch();

    bool _isConnected = true;
    LaterCalls _later;
};
