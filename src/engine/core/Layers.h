#pragma once
#include <optional>
#include <string_view>

// Layers part what different cameras draw.
namespace Layers {
inline constexpr int kStart = 1, kMenu = 5, kCommon = 8, kTable = 12, kTutorial = 20;

// "start", "menu", "common", "table", "tutorial", or a number from 0 to 31.
std::optional<int> Find(std::string_view name);
} // namespace Layers
