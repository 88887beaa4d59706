#pragma once
#include <chrono>
#include <cstdint>
#include <optional>
#include <string>

struct ResolvedHost {
    std::optional<uint32_t> Address; // as in IpEndPoint
    std::string Error; // why there is none, fit for the log
};

// A dotted address is taken as it stands; of a name's addresses the first counts. The main thread waits for it,
// so a slow name server counts as a failure.
ResolvedHost Resolve(const std::string& host, std::chrono::milliseconds longest = std::chrono::seconds(5));
