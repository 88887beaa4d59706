#pragma once
#include <cstdint>

class Sprite;

// Pictures of things that players buy, get and own, by their index in the game data. Each is drawn as large as it fits
// into a square, but never larger than it is. False, and hidden, when there is none.
bool ShowItem(Sprite& icon, uint32_t itemIdx, float side, float margin = 0); // an unknown one gets the common default
bool ShowItemBack(Sprite& back, uint32_t itemIdx, float side); // the tile behind it, by its kind
// The square in which the shop shows it: houses are larger.
float ItemSideInShop(uint32_t itemIdx);
