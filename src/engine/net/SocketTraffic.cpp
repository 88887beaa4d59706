#include "engine/net/SocketTraffic.h"

#include <linux/tcp.h> // knows more than <netinet/tcp.h>, and does not go together with it
#include <netinet/in.h>
#include <sys/socket.h>

SocketTraffic SocketTraffic::Of(int handle)
{
    constexpr int closed = 7, listening = 10; // the system's numbers, which this header lacks

    tcp_info info {};
    socklen_t size = sizeof info;
    if (getsockopt(handle, IPPROTO_TCP, TCP_INFO, &info, &size))
        return {};
    if (info.tcpi_state == listening)
        return { .HasPeerWaiting = info.tcpi_unacked > 0 };
    return { .Received = info.tcpi_bytes_received,
        .IsSending = info.tcpi_unacked > 0 || info.tcpi_notsent_bytes > 0,
        .IsClosed = info.tcpi_state == closed };
}
