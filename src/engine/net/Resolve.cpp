#include "engine/net/Resolve.h"
#include <arpa/inet.h>
#include <future>
#include <netdb.h>
#include <thread>

namespace {
ResolvedHost LookUp(const std::string& host)
{
    addrinfo hints {};
    hints.ai_family = AF_INET;
    hints.ai_socktype = SOCK_STREAM;
    addrinfo* found = nullptr;
    if (const int error = getaddrinfo(host.c_str(), nullptr, &hints, &found))
        return { std::nullopt, host + ": " + gai_strerror(error) };

    const std::unique_ptr<addrinfo, decltype(&freeaddrinfo)> owner(found, &freeaddrinfo);
    return { ntohl(reinterpret_cast<const sockaddr_in*>(found->ai_addr)->sin_addr.s_addr), {} };
}
} // namespace

ResolvedHost Resolve(const std::string& host, std::chrono::milliseconds longest)
{
    in_addr dotted {};
    if (inet_pton(AF_INET, host.c_str(), &dotted) == 1)
        return { ntohl(dotted.s_addr), {} };

    // The system's look-up cannot be cancelled: one that takes too long ends by itself, unheard.
    std::packaged_task<ResolvedHost()> lookUp([host] { return LookUp(host); });
    std::future<ResolvedHost> answer = lookUp.get_future();
    std::thread(std::move(lookUp)).detach();
    if (answer.wait_for(longest) != std::future_status::ready)
        return { std::nullopt, host + ": no answer from the name server in time" };
    return answer.get();
}
