/*
 * Writes the address as dotted text from its highest byte down: 0x0A000102 gives 10.0.1.2.
 */
#include "engine/net/IpEndPoint.h"

std::string IpEndPoint::ToText() const { return AddressText() + ":" + std::to_string(Port); }

std::string IpEndPoint::AddressText() const
{
    std::string text;
    for (int shift = 24; shift >= 0; shift -= 8)
        text += std::to_string(Address >> shift & 0xFF) + (shift ? "." : "");
    return text;
}
