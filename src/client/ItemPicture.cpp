/*
 * Puts item pictures and their backs into sprites and finds the size for the shop. Both kinds go
 * through Show, which fits the picture into a square and hides the object when nothing could be
 * set. The names of the pictures come from the item tables.
 */
#include "client/ItemPicture.h"

#include "base/Util.h"
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "data/tables/ItemGroupScript.h"
#include "data/tables/ItemScript.h"
#include "engine/core/SceneObject.h"
#include "engine/view/Sprite.h"

static constexpr char kFolder[] = "base/texture/game/item";

static bool Show(Sprite& sprite, const AtlasSprite& picture, const SpritePlace& otherwise, float side, float margin)
{
    bool isOther = false;
    const bool isShown = Util::SetUISpriteFit(
        &sprite, { kFolder, picture.AtlasName, picture.SpriteName }, otherwise, isOther, true, side, side, margin);
    sprite.Object().SetActive(isShown);
    return isShown;
}

bool ShowItem(Sprite& icon, uint32_t itemIdx, float side, float margin)
{
    const AtlasSprite picture = GameScript::itemData->GetIcon(itemIdx);
    const SpritePlace common { kFolder, "atlas_item_common", "default" };
    // The default stands in twice: here when the table names no picture, and inside Show when the
    // named one can't be set.
    return Show(icon, picture ? picture : AtlasSprite { common.Atlas, common.Sprite }, common, side, margin);
}

bool ShowItemBack(Sprite& back, uint32_t itemIdx, float side)
{
    const auto picture = GameScript::itemGroupData->TryGetSubGroupIconBack(GameScript::itemData->GetSubGroup(itemIdx));
    // There is no fallback for a back: a kind without one leaves the tile hidden.
    return Show(back, picture.value_or(AtlasSprite()), {}, side, 0);
}

float ItemSideInShop(uint32_t itemIdx)
{
    const bool isHouse = GameScript::itemData->GetSubGroup(itemIdx) == "house";
    return GameScript::globalData->GetFloat(isHouse ? "ITEM_HOUSE_MAX_WIDTH_IN_SHOP" : "ITEM_MAX_WIDTH_IN_SHOP");
}
