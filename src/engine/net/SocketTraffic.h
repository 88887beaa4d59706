#pragma once
#include <cstdint>

// What the system knows of a TCP socket.
struct SocketTraffic {
    uint64_t Received = 0; // bytes that have arrived, read or not; the peer's orderly end counts as one more
    bool IsSending = false; // the peer's system does not have everything yet
    bool IsClosed = false;
    bool HasPeerWaiting = false; // of a listening socket

    static SocketTraffic Of(int handle);
};
