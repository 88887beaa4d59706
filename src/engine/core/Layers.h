#pragma once
#include <optional>
#include <string_view>

// Layers part what different cameras draw.
namespace Layers {
inline constexpr int kStart = 1, kMenu = 5, kCommon = 8, kHud = 9, kTable = 12, kTablePopup = 13, kTutorial = 20;

// "start", "menu", "common", "hud", "table", "tablePopup", "tutorial", or a number from 0 to 31.
std::optional<int> Find(std::string_view name);
} // namespace Layers
