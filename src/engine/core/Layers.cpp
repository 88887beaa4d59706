/*
 * Turns the name or number of a layer into its index, trying the known names before a plain
 * number.
 */
#include "engine/core/Layers.h"

#include <utility>

#include "engine/basics/Numbers.h"

std::optional<int> Layers::Find(std::string_view name)
{
    static constexpr std::pair<std::string_view, int> kNames[] = { { "start", kStart }, { "menu", kMenu },
        { "common", kCommon }, { "hud", kHud }, { "table", kTable }, { "tablePopup", kTablePopup },
        { "tutorial", kTutorial } };
    for (const auto& [known, layer] : kNames) {
        if (name == known)
            return layer;
    }
    const auto number = ParseNumber<uint16_t>(name);
    // "31" gives 31; "32" gives nothing.
    return number && *number < 32 ? std::optional<int>(*number) : std::nullopt;
}
