#pragma once
#include <cstdint>

#include "data/tables/AtlasSprite.h"

class SceneObject;
class Sprite;

// Pictures of things that the shop sells, in their own sizes.

// The product's own, or that of the item that the buyer gets.
AtlasSprite PictureOfProduct(uint32_t productIdx);
// Without one a common picture stands in its place.
void ShowItemPicture(Sprite& sprite, const AtlasSprite& picture);
// No larger than the shop wants the things of this group.
void ShowProductPicture(Sprite& sprite, uint32_t productIdx, int16_t subGroup);
// What lies behind the things of a group; hidden when it has none.
void ShowPictureBack(Sprite& sprite, int16_t subGroup);
// A sale badge on a part of something that is sold; some have a value. Hidden when there is no such badge.
void ShowBadge(const SceneObject& slot, const char* part, const std::string& badge, int32_t value);
