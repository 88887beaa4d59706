/*
 * Turns the text of a colour into its value: hex digits after a "#" are read directly, and any
 * other text is looked up as a name in the colour list.
 */
#include "engine/view/Colours.h"

#include "engine/basics/Text.h"
#include "engine/core/App.h"
#include "engine/core/TextAsset.h"

static std::optional<Colour> ReadHex(std::string_view digits)
{
    if (digits.size() != 6 && digits.size() != 8)
        return std::nullopt;
    uint32_t number = 0;
    for (const char digit : digits) {
        // Setting this bit makes capitals small and leaves the digits as they are.
        const size_t value = std::string_view("0123456789abcdef").find(char(digit | 0x20));
        // The bit also turns some control characters into digits, so what lies below 'A' must be a
        // real digit.
        if (value == std::string_view::npos || (digit < 'A' && !(digit >= '0' && digit <= '9')))
            return std::nullopt;
        number = number << 4 | uint32_t(value);
    }
    if (digits.size() == 6)
        return Colour::Hex(number);
    // The last two digits are the alpha: 80 is 128 of 255, about a half.
    return Colour::Hex(number >> 8).WithAlpha(float(number & 255) / 255);
}

std::optional<Colour> Colours::Find(std::string_view text)
{
    text = Trim(text);
    if (text.starts_with('#'))
        return ReadHex(text.substr(1));
    const auto list = AssetCast<TextAsset>(App::Get().Assets.Load("Config", "colours", AssetKind::Text));
    if (!list)
        return std::nullopt;
    for (const std::string_view line : SplitDroppingEmpty(list->Bytes, "\n")) {
        const size_t blank = line.find(' ');
        // The whole name must match, with case. The "#" before the digits is cut off, as ReadHex
        // takes digits only.
        if (blank != std::string_view::npos && line.substr(0, blank) == text)
            return ReadHex(Trim(line.substr(blank)).substr(1));
    }
    return std::nullopt;
}

Colour Content<Colour>::Read(std::string_view text, const FileReader& reader)
{
    if (const auto colour = Colours::Find(text))
        return *colour;
    reader.Fail("there is no colour \"" + std::string(text) + "\"");
}
