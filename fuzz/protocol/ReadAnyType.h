#pragma once
#include <cstdlib>

#include "protocol/MessageTypes.h"

// Reads a body as the type that its first two bytes choose. What could be read must stay the same from then on.
inline void ReadAnyType(std::span<const uint8_t> input)
{
    if (input.size() < 2)
        return;
    const auto& types = AllMessageTypes();
    const MessageType& type = types[(input[0] | input[1] << 8) % types.size()];
    std::vector<uint8_t> body;
    try {
        body = type.Rewrite(input.subspan(2));
    } catch (const MessageError&) {
        return;
    }
    if (type.Rewrite(body) != body || type.Print(body).empty())
        std::abort();
}
