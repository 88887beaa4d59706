#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>

struct ResolvedHost {
    std::optional<uint32_t> Address; // as in IpEndPoint
    std::string Error; // why there is none, fit for the log
};

// A dotted address is taken as it stands, inside the call; a name is looked up on a thread of its own, which calls back
// with the first of its addresses.
void Resolve(const std::string& host, std::function<void(const ResolvedHost& found)> onFound);
bool IsResolving(); // any name
