/*
 * Splits a text at a separator and parses as many pieces as the vector has members, throwing when
 * one of them is no number.
 */
#include "base/text/StringToValue.h"

#include <array>
#include <stdexcept>

#include "engine/basics/Numbers.h"
#include "engine/basics/Text.h"

template <size_t Count> static std::array<float, Count> ReadNumbers(std::string_view str, char sep)
{
    // Empty pieces are gone before the counting: "1,,2,3" gives 1, 2 and 3.
    const std::vector<std::string_view> pieces = SplitDroppingEmpty(str, { &sep, 1 });
    std::array<float, Count> numbers;
    for (size_t i = 0; i < Count; ++i) {
        // A missing piece and an unreadable one both become nullopt, so one test covers them.
        const auto number = i < pieces.size() ? ParseNumber<float>(Trim(pieces[i])) : std::nullopt;
        if (!number)
            throw std::invalid_argument("\"" + std::string(str) + "\" is no vector");
        numbers[i] = *number;
    }
    return numbers;
}

Vector3 StringToValue::StringToVector3(std::string_view str, char sep)
{
    const auto [x, y, z] = ReadNumbers<3>(str, sep);
    return { x, y, z };
}

Vector4 StringToValue::StringToVector4(std::string_view str, char sep)
{
    const auto [x, y, z, w] = ReadNumbers<4>(str, sep);
    return { x, y, z, w };
}
