#pragma once
#include "protocol/Message.h"

// A type of the protocol for those who meet a body without knowing its class: logs, tools, tests.
struct MessageType {
    std::string_view Name; // "Request::JoinGame"
    std::optional<Binding> Wire; // records have none, they travel inside messages
    std::string (*Print)(std::span<const uint8_t> body);
    std::vector<uint8_t> (*Rewrite)(std::span<const uint8_t> body); // reads and writes again
};

const std::vector<MessageType>& AllMessageTypes();

// The message that a packet's head announces; null when there is none. Where a request and its response travel under
// the same head it is the request: servers print what no handler takes.
const MessageType* FindMessageType(uint8_t category, uint16_t command);
