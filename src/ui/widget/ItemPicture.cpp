#include "ui/widget/ItemPicture.h"

#include "base/text/Util.h"
#include "data/GameScript.h"
#include "data/tables/ItemGroupScript.h"
#include "data/tables/ItemScript.h"
#include "engine/view/Sprite.h"

static const SpritePlace kCommon { "base/texture/game/item", "atlas_item_common", "default" };

static void Fit(Sprite& sprite, const AtlasSprite& picture, const SpritePlace& otherwise, float side, float margin)
{
    const SpritePlace own { kCommon.Bundle, picture.AtlasName, picture.SpriteName };
    bool isOther = false;
    sprite.SetEnabled(
        Util::SetUISpriteFit(&sprite, picture ? own : otherwise, otherwise, isOther, true, side, side, margin));
}

void ShowItem(Sprite& sprite, uint32_t item, float side, float margin)
{
    Fit(sprite, GameScript::itemData->GetIcon(item), kCommon, side, margin);
}

void ShowItemBack(Sprite& sprite, uint32_t item, float side)
{
    const auto back = GameScript::itemGroupData->TryGetSubGroupIconBack(GameScript::itemData->GetSubGroup(item));
    Fit(sprite, back.value_or(AtlasSprite()), {}, side, 0);
}
