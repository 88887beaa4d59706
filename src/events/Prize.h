#pragma once
#include <cstdint>

class Sprite;

// What lies in the gift boxes: chips, chocolates, and things to own.
namespace Prize {
constexpr uint32_t kChips = 1;
constexpr bool IsChocolate(uint32_t item) { return item >= 165 && item <= 167; }

// Its picture, and on the part "iconback" what lies behind it.
void Show(Sprite& icon, uint32_t item);
} // namespace Prize
