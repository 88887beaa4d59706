/*
 * Gives a network test a bare TCP listener on the loopback address. It listens from construction
 * on; the test connects to Port, calls Accept, and then Write and Close act on that client.
 */
#pragma once
#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include "engine/basics/Bytes.h"
#include "tests/net/MakePacket.h"

// A server that says whatever the test wants, byte by byte, to one client at a time.
class RawServer {
public:
    RawServer()
        : _listener(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0))
    {
        sockaddr_in address { AF_INET, 0, { htonl(INADDR_LOOPBACK) }, {} };
        socklen_t size = sizeof address;
        // Port 0 lets the system choose a free port, which getsockname reads back.
        if (bind(_listener, reinterpret_cast<sockaddr*>(&address), size) || listen(_listener, 5)
            || getsockname(_listener, reinterpret_cast<sockaddr*>(&address), &size))
            abort();
        Port = ntohs(address.sin_port);
    }
    ~RawServer()
    {
        Close();
        close(_listener);
    }

    void Accept()
    {
        Close();
        _client = accept4(_listener, nullptr, nullptr, SOCK_CLOEXEC);
    }
    // MSG_NOSIGNAL keeps a client that has gone from ending the test by SIGPIPE.
    void Write(ByteView bytes) { (void)!send(_client, bytes.data(), bytes.size(), MSG_NOSIGNAL); }
    void Close()
    {
        // Forgetting the descriptor makes a repeated Close harmless.
        if (_client >= 0)
            close(std::exchange(_client, -1));
    }

    uint16_t Port = 0;

private:
    int _listener, _client = -1;
};
