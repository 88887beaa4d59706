#pragma once
#include <cstdint>

class Sprite;

// Pictures of the things that players own, give and win, made to fit into a square.

// A thing without a picture of its own gets the common one.
void ShowItem(Sprite& sprite, uint32_t item, float side, float margin = 0);
// What lies behind the things of its group; hidden when they have none.
void ShowItemBack(Sprite& sprite, uint32_t item, float side);
