/*
 * Splits a string at a separator and reads at most four numbers, from which the vectors take the
 * first three or all four.
 */
#include "base/StringToValue.h"
#include "engine/basics/Numbers.h"
#include "engine/basics/Text.h"
#include <array>

static std::array<float, 4> ReadNumbers(std::string_view str, char sep)
{
    std::array<float, 4> numbers {};
    size_t count = 0;
    for (const std::string_view piece : SplitDroppingEmpty(str, { &sep, 1 })) {
        // Further pieces are ignored; without this the write would run past the array.
        if (count == numbers.size())
            break;
        // A piece that doesn't parse still takes its place as 0: "1,x,,3" gives 1, 0, 3, 0.
        numbers[count++] = ParseNumber<float>(Trim(piece)).value_or(0);
    }
    return numbers;
}

Vector3 StringToValue::StringToVector3(std::string_view str, char sep)
{
    const auto numbers = ReadNumbers(str, sep);
    return { numbers[0], numbers[1], numbers[2] };
}

Vector4 StringToValue::StringToVector4(std::string_view str, char sep)
{
    const auto numbers = ReadNumbers(str, sep);
    return { numbers[0], numbers[1], numbers[2], numbers[3] };
}
