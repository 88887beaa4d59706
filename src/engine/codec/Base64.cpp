#include "engine/codec/Base64.h"

#include <stdexcept>

namespace {
constexpr std::string_view kDigits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
constexpr int kPadding = 64, kBlank = 65, kUnknown = 66;

constexpr auto kValues = [] {
    std::array<uint8_t, 256> values {};
    values.fill(kUnknown);
    for (size_t i = 0; i < kDigits.size(); ++i)
        values[uint8_t(kDigits[i])] = uint8_t(i);
    values['='] = kPadding;
    for (const char blank : { ' ', '\t', '\r', '\n' })
        values[uint8_t(blank)] = kBlank;
    return values;
}();
} // namespace

std::string ToBase64(ByteView data)
{
    std::string text;
    text.reserve((data.size() + 2) / 3 * 4);
    for (size_t i = 0; i < data.size(); i += 3) {
        const size_t count = std::min<size_t>(3, data.size() - i);
        uint32_t group = data[i] << 16;
        if (count > 1)
            group |= data[i + 1] << 8;
        if (count > 2)
            group |= data[i + 2];
        for (size_t digit = 0; digit < 4; ++digit)
            text += digit <= count ? kDigits[group >> (18 - 6 * digit) & 63] : '=';
    }
    return text;
}

Bytes FromBase64(std::string_view text)
{
    Bytes data;
    data.reserve(text.size() / 4 * 3);
    uint32_t group = 0;
    int digits = 0, padding = 0;
    for (const char letter : text) {
        const int value = kValues[uint8_t(letter)];
        if (value == kBlank)
            continue;
        if (value == kUnknown || (value == kPadding ? digits + padding < 2 || digits + padding > 3 : padding > 0))
            throw std::invalid_argument("the text is not Base64");
        if (value == kPadding) {
            ++padding;
            continue;
        }
        group = group << 6 | value;
        if (++digits == 4) {
            data.insert(data.end(), { uint8_t(group >> 16), uint8_t(group >> 8), uint8_t(group) });
            group = digits = 0;
        }
    }
    if ((digits + padding) % 4 != 0)
        throw std::invalid_argument("the Base64 text is cut short");
    if (digits >= 2)
        data.push_back(uint8_t(digits == 2 ? group >> 4 : group >> 10));
    if (digits == 3)
        data.push_back(uint8_t(group >> 2));
    return data;
}
