#include "events/Prize.h"

#include "base/text/Util.h"
#include "data/GameScript.h"
#include "data/tables/ItemGroupScript.h"
#include "data/tables/ItemScript.h"
#include "data/texts/ItemStringScript.h"
#include "data/texts/LanguageManager.h"
#include "engine/core/SceneObject.h"
#include "engine/view/Sprite.h"

static constexpr float kBox = 65;
static const std::string kFolder = "base/texture/game/item";

static void Fit(Sprite& sprite, const AtlasSprite& picture, const SpritePlace& fallback, float margin)
{
    bool isOther = false;
    const SpritePlace place { kFolder, picture.AtlasName, picture.SpriteName };
    sprite.SetEnabled(Util::SetUISpriteFit(&sprite, place, fallback, isOther, true, kBox, kBox, margin));
}

std::string Prize::Name(uint32_t item)
{
    return LanguageManager::Instance()->itemTable()->GetName(GameScript::itemData->GetNameIdx(item));
}

void Prize::ShowIcon(Sprite& sprite, uint32_t item)
{
    Fit(sprite, GameScript::itemData->GetIcon(item), { kFolder, "atlas_item_common", "default" }, 5);
}

void Prize::ShowBack(Sprite& sprite, uint32_t item)
{
    const auto back = GameScript::itemGroupData->TryGetSubGroupIconBack(GameScript::itemData->GetSubGroup(item));
    Fit(sprite, back.value_or(AtlasSprite()), {}, 0);
}
