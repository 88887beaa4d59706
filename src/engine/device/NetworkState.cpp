/*
 * Looks at the machine's network interfaces about every two seconds and raises OnChange when the
 * answer flips. The constructor takes the first answer without raising it; from then on Watch
 * keeps adding itself to _later. For an isolated setup nothing is looked at, and the state stays
 * connected.
 */
#include "engine/device/NetworkState.h"

#include <ifaddrs.h>
#include <net/if.h>
#include <netinet/in.h>

#include "engine/device/HostSetup.h"

static constexpr double kSecondsBetweenLooks = 2;

static bool IsUsable(const ifaddrs& network)
{
    constexpr unsigned up = IFF_UP | IFF_RUNNING;
    // The mask tests three flags at once: up and running must be set, loopback must not.
    if (!network.ifa_addr || (network.ifa_flags & (up | IFF_LOOPBACK)) != up)
        return false;
    if (network.ifa_addr->sa_family == AF_INET6) {
        const auto* const address = reinterpret_cast<const sockaddr_in6*>(network.ifa_addr);
        return !IN6_IS_ADDR_LINKLOCAL(&address->sin6_addr); // every cable has one
    }
    return network.ifa_addr->sa_family == AF_INET;
}

static bool IsMachineConnected()
{
    ifaddrs* first = nullptr;
    if (getifaddrs(&first) != 0)
        return true; // unknown: let requests find out
    bool found = false;
    for (const ifaddrs* network = first; network && !found; network = network->ifa_next)
        found = IsUsable(*network);
    freeifaddrs(first);
    return found;
}

NetworkState::NetworkState(const HostSetup& setup)
{
    if (setup.IsIsolated)
        return;
    _isConnected = IsMachineConnected();
    _later.Add([this] { Watch(); }, kSecondsBetweenLooks);
}

void NetworkState::Watch()
{
    // Added before OnChange, so the looking goes on even if a listener throws.
    _later.Add([this] { Watch(); }, kSecondsBetweenLooks);
    if (const bool now = IsMachineConnected(); now != _isConnected) {
        _isConnected = now;
        OnChange();
    }
}
