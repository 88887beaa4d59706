#pragma once
#include <cstdint>
#include <string>

// An IPv4 address and a port, both as plain numbers: 127.0.0.1 is 0x7F000001.
struct IpEndPoint {
    uint32_t Address = 0;
    uint16_t Port = 0;

    std::string ToText() const; // "127.0.0.1:4040"
    std::string AddressText() const;
    bool operator==(const IpEndPoint&) const = default;
};
