/*
 * Finds the IPv4 address of a host, in the machine's byte order. Resolve answers a dotted address
 * at once and gives a name to a detached thread, which runs LookUp and then the callback.
 */
#include "engine/net/Resolve.h"

#include <arpa/inet.h>
#include <atomic>
#include <memory>
#include <netdb.h>
#include <thread>

namespace {
std::atomic<int> s_lookUps;

ResolvedHost LookUp(const std::string& host)
{
    addrinfo hints {};
    // Only IPv4 results are asked for, which is what makes the cast to sockaddr_in below valid.
    hints.ai_family = AF_INET;
    hints.ai_socktype = SOCK_STREAM;
    addrinfo* found = nullptr;
    if (const int error = getaddrinfo(host.c_str(), nullptr, &hints, &found))
        return { std::nullopt, host + ": " + gai_strerror(error) };

    const std::unique_ptr<addrinfo, decltype(&freeaddrinfo)> owner(found, &freeaddrinfo);
    return { ntohl(reinterpret_cast<const sockaddr_in*>(found->ai_addr)->sin_addr.s_addr), {} };
}
} // namespace

void Resolve(const std::string& host, std::function<void(const ResolvedHost& found)> onFound)
{
    in_addr dotted {};
    if (inet_pton(AF_INET, host.c_str(), &dotted) == 1)
        return onFound({ ntohl(dotted.s_addr), {} });
    // The system's look-up can't be cancelled: one that nobody waits for any more ends by itself.
    ++s_lookUps;
    std::thread([host, onFound = std::move(onFound)] {
        onFound(LookUp(host));
        // Lowered after the callback, so IsResolving covers its run too.
        --s_lookUps;
    }).detach();
}

bool IsResolving() { return s_lookUps > 0; }
