/*
 * Puts the pictures of products, items and sale badges on sprites. All of them go through Show,
 * which either sets the sprite or hides it, and tells which. Items fall back to a common picture,
 * while backs and badges just stay hidden. Sizes are fitted after the picture is set, since they
 * are worked out from the size that the sprite has then.
 */
#include "shop/ProductPicture.h"

#include "base/text/Util.h"
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "data/tables/ItemGroupScript.h"
#include "data/tables/ItemSaleBadgeScript.h"
#include "data/tables/ItemScript.h"
#include "data/tables/ProductScript.h"
#include "engine/core/SceneObject.h"
#include "engine/view/Label.h"
#include "engine/view/Sprite.h"
#include "protocol/GameTypes.h"

static const std::string kFolder = "base/texture/game/item";

AtlasSprite PictureOfProduct(uint32_t productIdx)
{
    const AtlasSprite own = GameScript::productData->GetIcon(productIdx);
    return own ? own : GameScript::itemData->GetIcon(GameScript::productData->GetItemIdx(productIdx));
}

static constexpr int kRoomForDigits = 22; // that a badge has between its signs

static bool Show(Sprite& sprite, const AtlasSprite& picture)
{
    bool isOther = false;
    const SpritePlace place { kFolder, picture.AtlasName, picture.SpriteName };
    const bool isShown = picture && Util::SetUISprite(&sprite, place, {}, isOther, true);
    sprite.Object().SetActive(isShown);
    return isShown;
}

void ShowItemPicture(Sprite& sprite, const AtlasSprite& picture)
{
    if (!Show(sprite, picture))
        Show(sprite, { "atlas_item_common", "default" });
}

void ShowProductPicture(Sprite& sprite, uint32_t productIdx, int16_t subGroup)
{
    ShowItemPicture(sprite, PictureOfProduct(productIdx));
    const float most = GameScript::globalData->GetFloat(
        subGroup == int16_t(ItemSubGroup::House) ? "ITEM_HOUSE_MAX_WIDTH_IN_SHOP" : "ITEM_MAX_WIDTH_IN_SHOP");
    const auto side = float(std::max(sprite.Width(), sprite.Height()));
    // One factor for both sides keeps the proportions: with a limit of 100, a picture of 200 by
    // 150 becomes 100 by 75. Smaller ones aren't enlarged.
    if (side > most)
        sprite.SetSize(int(float(sprite.Width()) * most / side), int(float(sprite.Height()) * most / side));
}

void ShowPictureBack(Sprite& sprite, int16_t subGroup)
{
    Show(sprite, GameScript::itemGroupData->TryGetSubGroupIconBack(subGroup).value_or(AtlasSprite()));
}

void ShowBadge(const SceneObject& slot, const char* part, const std::string& badge, int32_t value)
{
    Sprite* const sprite = slot.Find<Sprite>(part);
    if (!sprite)
        return;
    Show(*sprite, GameScript::itemSaleBadgeData->GetIcon(badge));
    Label* const label = sprite->FindPart<Label>("value");
    label->Object().SetActive(badge == "Bonus" || badge == "Off");
    label->SetText(std::to_string(value));
    // Only what the digits need beyond their room widens the badge: digits 30 wide add 8, digits
    // 20 wide add nothing. Without a visible value the width stays.
    if (label->Object().IsActive())
        sprite->SetWidth(sprite->Width() + std::max(int(label->PrintedSize().X) - kRoomForDigits, 0));
}
