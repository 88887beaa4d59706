/*
 * Handles UTF-8 by bytes where ASCII is enough, and by code points where it isn't. TakeLetter is
 * the one decoder, under Trim and ToCodePoints, and it always consumes at least one byte, so loops
 * over it end even on broken text. Trimmed and split pieces are views into the caller's text and
 * must not outlive it.
 */
#include "engine/basics/Text.h"

#include <algorithm>

namespace {
constexpr char32_t kBroken = 0xFFFD;

bool IsBlank(char32_t letter)
{
    return (letter >= 0x09 && letter <= 0x0D) || letter == 0x20 || letter == 0x85 || letter == 0xA0 || letter == 0x1680
        || (letter >= 0x2000 && letter <= 0x200A) || letter == 0x2028 || letter == 0x2029 || letter == 0x202F
        || letter == 0x205F || letter == 0x3000 || letter == 0xFEFF;
}

bool IsContinuation(char byte) { return (byte & 0xC0) == 0x80; }

template <class Take> void Split(std::string_view text, std::string_view separator, Take take)
{
    // An empty separator would be found at the front forever without shortening the text.
    if (separator.empty())
        return take(text);
    for (size_t end; (end = text.find(separator)) != text.npos; text.remove_prefix(end + separator.size()))
        take(text.substr(0, end));
    // What follows the last separator counts even when empty: "a,,b," gives "a", "", "b" and "".
    take(text);
}

char Lower(char letter) { return letter >= 'A' && letter <= 'Z' ? char(letter + 32) : letter; }
char Upper(char letter) { return letter >= 'a' && letter <= 'z' ? char(letter - 32) : letter; }
} // namespace

char32_t TakeLetter(std::string_view& text)
{
    const auto first = static_cast<unsigned char>(text[0]);
    // The first byte tells the length. 0 marks bytes that can't begin a letter: continuation
    // bytes, 0xC0 and 0xC1, which could only begin overlong forms, and those from 0xF5 up, which
    // lie beyond Unicode.
    const size_t length = first < 0x80 ? 1
        : first < 0xC2                 ? 0
        : first < 0xE0                 ? 2
        : first < 0xF0                 ? 3
        : first < 0xF5                 ? 4
                                       : 0;
    // Drops the length marker from the first byte: for three bytes the mask is 0x0F.
    char32_t letter = length < 2 ? first : first & (0x7F >> length);
    size_t taken = 1;
    while (taken < length && taken < text.size() && IsContinuation(text[taken]))
        letter = letter << 6 | (text[taken++] & 0x3F);

    // The least value that needs each length. Bytes E0 80 80 decode to 0, below 0x800, and are
    // refused as overlong.
    constexpr char32_t kLeast[] = { 0, 0, 0x80, 0x800, 0x10000 };
    const bool whole = length > 0 && taken == length && letter >= kLeast[length] && letter <= 0x10FFFF
        && (letter < 0xD800 || letter > 0xDFFF);
    // After a broken letter only one byte is dropped, so a good letter right behind it is still
    // found.
    text.remove_prefix(whole ? length : 1);
    return whole ? letter : kBroken;
}

std::string_view Trim(std::string_view text)
{
    for (std::string_view rest = text; !rest.empty() && IsBlank(TakeLetter(rest));)
        text = rest;
    while (!text.empty()) {
        size_t start = text.size() - 1;
        // Steps back over at most three continuation bytes to where the last letter may begin.
        while (start > 0 && text.size() - start < 4 && IsContinuation(text[start]))
            --start;
        std::string_view last = text.substr(start);
        // Bytes left over mean that the tail isn't one whole letter, and it is kept.
        if (!IsBlank(TakeLetter(last)) || !last.empty())
            break;
        text = text.substr(0, start);
    }
    return text;
}

std::vector<std::string_view> SplitKeepingEmpty(std::string_view text, std::string_view separator)
{
    std::vector<std::string_view> pieces;
    Split(text, separator, [&](std::string_view piece) { pieces.push_back(piece); });
    return pieces;
}

std::vector<std::string_view> SplitDroppingEmpty(std::string_view text, std::string_view separator)
{
    std::vector<std::string_view> pieces;
    Split(text, separator, [&](std::string_view piece) {
        if (!piece.empty())
            pieces.push_back(piece);
    });
    return pieces;
}

std::string ToLower(std::string_view text)
{
    std::string result(text);
    std::transform(result.begin(), result.end(), result.begin(), Lower);
    return result;
}

std::string ToUpper(std::string_view text)
{
    std::string result(text);
    std::transform(result.begin(), result.end(), result.begin(), Upper);
    return result;
}

bool EqualIgnoringCase(std::string_view a, std::string_view b)
{
    return std::equal(a.begin(), a.end(), b.begin(), b.end(), [](char x, char y) { return Lower(x) == Lower(y); });
}

std::string FillPlaceholders(std::string_view format, std::span<const std::string> arguments)
{
    std::string result;
    while (!format.empty()) {
        const size_t open = std::min(format.find('{'), format.size());
        result += format.substr(0, open);
        format.remove_prefix(open);

        size_t end = 1, index = 0;
        // Stopping once the index is too large also keeps it from overflowing on a long row of
        // digits.
        for (; end < format.size() && format[end] >= '0' && format[end] <= '9' && index < arguments.size(); ++end)
            index = index * 10 + (format[end] - '0');
        // With two arguments "{1}" is replaced, while "{2}", "{}" and "{x}" fail here: their brace
        // is copied and the rest follows as plain text. Inserted arguments go straight to the
        // result, so braces inside them are not read as placeholders.
        if (end > 1 && end < format.size() && format[end] == '}' && index < arguments.size()) {
            result += arguments[index];
            format.remove_prefix(end + 1);
        } else if (!format.empty()) {
            result += '{';
            format.remove_prefix(1);
        }
    }
    return result;
}

std::u32string ToCodePoints(std::string_view text)
{
    std::u32string letters;
    // Each letter takes at least one byte, so this is enough room.
    letters.reserve(text.size());
    while (!text.empty())
        letters += TakeLetter(text);
    return letters;
}

void AppendUtf8(std::string& text, char32_t letter)
{
    // Surrogates and values past the last code point have no UTF-8 form.
    if (letter > 0x10FFFF || (letter >= 0xD800 && letter <= 0xDFFF))
        letter = kBroken;
    if (letter < 0x80) {
        text += char(letter);
        return;
    }
    const int following = letter < 0x800 ? 1 : letter < 0x10000 ? 2 : 3;
    // The shifted 0xFF sets the length marker: U+20AC has two following bytes and becomes E2 82
    // AC.
    text += char(0xFF << (7 - following) | letter >> 6 * following);
    for (int i = following - 1; i >= 0; --i)
        text += char(0x80 | (letter >> 6 * i & 0x3F));
}
