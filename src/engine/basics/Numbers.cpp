/*
 * Reads and prints numbers through from_chars and to_chars, which ignore the locale. Reading is
 * strict and yields none instead of throwing; PrintShort runs its value through PrintNumber and
 * ParseNumber, so that it rounds the decimal digits and not the binary value.
 */
#include "engine/basics/Numbers.h"

#include <charconv>
#include <cmath>

#include "engine/basics/Text.h"

template <class T> std::optional<T> ParseNumber(std::string_view text)
{
    text = Trim(text);
    // from_chars takes no plus sign, so it is removed here; without the second test "+-5" would
    // then pass as -5.
    if (text.starts_with('+')) {
        text.remove_prefix(1);
        if (text.starts_with('-'))
            return std::nullopt;
    }
    const char* const end = text.data() + text.size();
    T value {};
    const auto [stop, error] = std::from_chars(text.data(), end, value);
    if (error != std::errc() || stop != end)
        return std::nullopt;
    if constexpr (std::is_floating_point_v<T>) {
        if (!std::isfinite(value)) // from_chars reads "inf" and "nan"
            return std::nullopt;
    }
    return value;
}

// The template's body is visible in this file only, so a type without a line here fails to link.
template std::optional<int16_t> ParseNumber(std::string_view);
template std::optional<uint16_t> ParseNumber(std::string_view);
template std::optional<int32_t> ParseNumber(std::string_view);
template std::optional<uint32_t> ParseNumber(std::string_view);
template std::optional<int64_t> ParseNumber(std::string_view);
template std::optional<uint64_t> ParseNumber(std::string_view);
template std::optional<float> ParseNumber(std::string_view);
template std::optional<double> ParseNumber(std::string_view);

std::optional<bool> ParseBool(std::string_view text)
{
    text = Trim(text);
    if (EqualIgnoringCase(text, "True"))
        return true;
    if (EqualIgnoringCase(text, "False"))
        return false;
    return std::nullopt;
}

std::string PrintBool(bool value) { return value ? "True" : "False"; }

std::string PrintNumber(float value)
{
    char text[32];
    return { text, std::to_chars(text, std::end(text), value, std::chars_format::general, 7).ptr };
}

std::string PrintShort(float value)
{
    // By way of the digits a player would see: 0.35f lies a little below 0.35, and shows as 0.4.
    const std::string digits = PrintNumber(value);
    const std::optional<double> seen = ParseNumber<double>(digits);
    // Infinity and NaN print as words, which ParseNumber refuses; they are returned as printed.
    if (!seen)
        return digits;
    const double tenths = std::round(*seen * 10);
    char text[64];
    // 12.5 gives 125 tenths and one decimal; 50 gives 500 and none.
    const int decimals = std::fmod(tenths, 10) == 0 ? 0 : 1;
    // Adding 0.0 turns a negative zero into a plain one: -0.04 shows as "0", not "-0".
    const auto printed = std::to_chars(text, std::end(text), tenths / 10 + 0.0, std::chars_format::fixed, decimals);
    return { text, printed.ptr };
}
