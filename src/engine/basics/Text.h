#pragma once
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// Text is UTF-8 without a byte-order mark. Changing or ignoring case touches ASCII letters only.

// Without white space at both ends, Unicode blanks included.
std::string_view Trim(std::string_view text);

std::vector<std::string_view> SplitKeepingEmpty(std::string_view text, std::string_view separator);
std::vector<std::string_view> SplitDroppingEmpty(std::string_view text, std::string_view separator);

std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);
bool EqualIgnoringCase(std::string_view a, std::string_view b);

// Puts the arguments in the places of "{0}", "{1}"… Unknown and malformed placeholders stay as they stand:
// the formats come from game data.
std::string FillPlaceholders(std::string_view format, std::span<const std::string> arguments);
inline std::string FillPlaceholders(std::string_view format, std::initializer_list<std::string> arguments)
{
    return FillPlaceholders(format, std::span(arguments.begin(), arguments.size()));
}

// Takes one letter off the front of a text that is not empty; a broken byte is taken alone, as U+FFFD.
char32_t TakeLetter(std::string_view& text);
// The code points of a text.
std::u32string ToCodePoints(std::string_view text);
void AppendUtf8(std::string& text, char32_t letter);
