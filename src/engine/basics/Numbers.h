#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// Numbers as text, the same under every locale.

// The whole text must be one number, blanks around it allowed; anything else, or a value out of range, is none.
// For int16_t, uint16_t, int32_t, uint32_t, int64_t, uint64_t, float and double.
template <class T> std::optional<T> ParseNumber(std::string_view text);

// "True" and "False", read in any case.
std::optional<bool> ParseBool(std::string_view text);
std::string PrintBool(bool value);

// The shortest form with at most 7 significant digits: 4.99; 33.33333.
std::string PrintNumber(float value);
// At most one decimal: 50; 12.5.
std::string PrintShort(float value);
