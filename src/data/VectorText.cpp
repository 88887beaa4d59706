/*
 * Splits at commas and drops empty pieces, so "1,,2,3" reads as 1, 2 and 3; whatever follows the
 * third piece is ignored.
 */
#include "data/VectorText.h"

#include <stdexcept>

#include "engine/basics/Numbers.h"
#include "engine/basics/Text.h"

Vector3 ParseVector3(std::string_view text)
{
    const std::vector<std::string_view> pieces = SplitDroppingEmpty(text, ",");
    float numbers[3];
    for (size_t i = 0; i < 3; ++i) {
        const auto number = i < pieces.size() ? ParseNumber<float>(pieces[i]) : std::nullopt;
        // Never reached with a missing piece unread: fewer than three pieces count as unreadable
        // too.
        if (!number)
            throw std::invalid_argument("\"" + std::string(text) + "\" is no vector");
        numbers[i] = *number;
    }
    return { numbers[0], numbers[1], numbers[2] };
}
