#pragma once
#include "protocol/MessagePrinter.h"
#include "protocol/MessageReader.h"
#include "protocol/MessageTypes.h"
#include "protocol/MessageWriter.h"

// Included by the families' .cpp files only: describing a family's types compiles all that is needed for them.

template <class T> [[gnu::used]] void WriteMessage(const T& message, std::vector<uint8_t>& body)
{
    const size_t room = MessageWriter::RoomFor(message);
    // A vector fills its new room with zeros, which costs a small message more than a copy.
    if (uint8_t small[256]; room <= sizeof(small)) {
        body.insert(body.end(), small, MessageWriter::Message(small, message));
        return;
    }
    const size_t before = body.size();
    body.resize(before + room);
    body.resize(MessageWriter::Message(body.data() + before, message) - body.data());
}

template <class T> [[gnu::used]] T ReadMessage(std::span<const uint8_t> body)
{
    T message;
    MessageReader::Message(body, message);
    return message;
}

template <class T> std::string_view TypeName()
{
    std::string_view text = __PRETTY_FUNCTION__; // "... [T = Request::JoinGame]"
    text.remove_prefix(text.rfind("T = ") + 4);
    return text.substr(0, text.size() - 1);
}

template <class T> [[gnu::used]] std::string PrintMessage(const T& message)
{
    MessagePrinter printer;
    printer.Message(message);
    return std::string(TypeName<T>()) + ' ' + std::move(printer).Text();
}

template <class T> MessageType DescribeType()
{
    MessageType type { TypeName<T>() };
    if constexpr (requires { T::Wire; })
        type.Wire = T::Wire;
    type.Print = [](std::span<const uint8_t> body) { return PrintMessage(ReadMessage<T>(body)); };
    type.Rewrite = [](std::span<const uint8_t> body) {
        std::vector<uint8_t> again;
        WriteMessage(ReadMessage<T>(body), again);
        return again;
    };
    return type;
}

template <class... T> std::vector<MessageType> DescribeFamily(MessageList<T...>) { return { DescribeType<T>()... }; }
