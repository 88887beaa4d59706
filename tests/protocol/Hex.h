/*
 * Turns bytes into blank-separated hex text and back, and chains this with writing and reading
 * messages so that a test can state a body as a string.
 */
#pragma once
#include <string>

#include "protocol/Message.h"

// "08 01 12 00"
inline std::string ToHex(std::span<const uint8_t> bytes)
{
    std::string text;
    for (const uint8_t byte : bytes) {
        if (!text.empty())
            text += ' ';
        text += "0123456789ABCDEF"[byte >> 4];
        text += "0123456789ABCDEF"[byte & 15];
    }
    return text;
}

inline std::vector<uint8_t> FromHex(const std::string& text)
{
    std::vector<uint8_t> bytes;
    // Each byte takes two digits and one blank, so a blank at the end does no harm and empty text
    // gives no bytes.
    for (size_t place = 0; place < text.size(); place += 3)
        bytes.push_back(uint8_t(std::stoi(text.substr(place, 2), nullptr, 16)));
    return bytes;
}

template <class T> std::string WriteHex(const T& message)
{
    std::vector<uint8_t> body;
    WriteMessage(message, body);
    return ToHex(body);
}

template <class T> T ReadHex(const std::string& text) { return ReadMessage<T>(FromHex(text)); }
