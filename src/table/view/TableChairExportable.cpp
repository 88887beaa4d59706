/*
 * Looks up a chair's picture by category and ID, the two fields that an object file can set, and
 * adds a sprite with it to the object.
 */
#include "table/view/TableChairExportable.h"

#include "base/resource/ResourceLoader.h"
#include "data/GameScript.h"
#include "data/tables/GameChairScript.h"
#include "engine/core/ComponentInfo.h"
#include "engine/core/ObjectTemplate.h"
#include "engine/view/Sprite.h"

void TableChairExportable::Describe(ComponentInfo& info)
{
    info.Field("chairCategory", &TableChairExportable::chairCategory);
    info.Field("chairID", &TableChairExportable::chairID);
}

void TableChairExportable::OnStarted()
{
    const auto picture = GameScript::gameChairData->TryGetSpriteData(chairCategory, chairID);
    if (!picture || Object().GetComponent<Sprite>())
        return;
    auto& sprite = Object().AddComponent<Sprite>();
    sprite.SetAtlas(ResourceLoader::Instance()->Load<ObjectTemplate>("base/texture/game/table", picture->AtlasName));
    sprite.SetSprite(picture->SpriteName);
    // The size comes from the picture, so it is taken after atlas and sprite are set.
    sprite.TakeNaturalSize();
}
