/*
 * Collects form fields in order and writes them as one url-encoded text, with names and values
 * escaped alike.
 */
#include "engine/web/WebForm.h"

#include <algorithm>

namespace {
void AppendEncoded(std::string& text, std::string_view value)
{
    constexpr std::string_view plain = "-._*abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789";
    constexpr char digits[] = "0123456789ABCDEF";
    // Works byte by byte: "é" in UTF-8 is C3 A9 and becomes "%C3%A9". The casts to uint8_t keep a
    // negative char from giving a negative index.
    for (const char letter : value) {
        if (plain.find(letter) != std::string_view::npos)
            text += letter;
        else if (letter == ' ')
            text += '+';
        else
            text += { '%', digits[uint8_t(letter) >> 4], digits[uint8_t(letter) & 15] };
    }
}
} // namespace

void WebForm::AddText(std::string name, std::string_view text)
{
    _fields.push_back({ std::move(name), Bytes(text.begin(), text.end()) });
}

void WebForm::AddBinary(std::string name, Bytes data, std::string fileName, std::string contentType)
{
    _fields.push_back({ std::move(name), std::move(data), true, std::move(fileName), std::move(contentType) });
}

bool WebForm::HasBinary() const
{
    return std::any_of(_fields.begin(), _fields.end(), [](const Field& field) { return field.IsBinary; });
}

std::string WebForm::UrlEncoded() const
{
    std::string text;
    for (const Field& field : _fields) {
        // Once a field is written the text holds at least its "=", so the separator comes even
        // after an empty name and value.
        if (!text.empty())
            text += '&';
        AppendEncoded(text, field.Name);
        text += '=';
        AppendEncoded(text, AsText(field.Value));
    }
    return text;
}
