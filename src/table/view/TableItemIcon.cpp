/*
 * Shows the picture of one item, looked up by its index. The atlas is loaded in a routine, and
 * then either an animation is set up on it or a single sprite is taken from it. An animation waits
 * on its first frame until OnPlayerReceived. Without an atlas a default picture steps in, and
 * failing that onFallback is called.
 */
#include "table/view/TableItemIcon.h"

#include "base/resource/ResourceLoader.h"
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "data/tables/ItemAnimScript.h"
#include "data/tables/ItemScript.h"
#include "engine/core/ObjectTemplate.h"
#include "engine/view/Sprite.h"
#include "ui/widget/UISpriteAnimation.h"

static constexpr char kFolder[] = "base/texture/game/item";

void TableItemIcon::OnCreated()
{
    Component::OnCreated();
    _iconImg = Object().GetComponent<Sprite>();
}

void TableItemIcon::SetIcon(uint32_t itemIndex)
{
    _itemIndex = itemIndex;
    // Ends a load that is still waiting, so that an earlier item's atlas can't arrive late and
    // replace the newer picture.
    StopAllRoutines();
    StartRoutine(LoadIcon());
}

Routine TableItemIcon::LoadIcon()
{
    if (_sprAnim)
        _sprAnim->SetEnabled(false);
    const auto moving = GameScript::itemAnim->GetData(_itemIndex);
    const AtlasSprite still = GameScript::itemData->GetIcon(_itemIndex);
    Asset<ObjectTemplate> atlas;
    // Animation data goes before the still icon; with neither, the atlas stays empty and the
    // default is shown.
    if (moving || still) {
        atlas = co_await ResourceLoader::Instance()->Await<ObjectTemplate>(
            kFolder, moving ? moving->atlasName : still.AtlasName);
    }
    if (!atlas) {
        SetFallback();
        AdjustSize();
        co_return;
    }
    _iconImg->SetAtlas(atlas);
    if (moving) {
        if (!_sprAnim)
            _sprAnim = &Object().AddComponent<UISpriteAnimation>();
        _sprAnim->SetNamePrefix(moving->spritePrefix);
        _sprAnim->framesPerSecond = moving->fps;
        _sprAnim->loop = moving->loop;
        _sprAnim->snap = moving->snap;
        _sprAnim->isIgnoreTimeScale = false;
        _sprAnim->RebuildSpriteList();
        _sprAnim->SetEnabled(true);
        _sprAnim->Pause();
        _sprAnim->ResetToBeginning();
        if (moving->snap)
            co_return; // each frame brings its own size
    } else {
        _iconImg->SetSprite(still.SpriteName);
    }
    _iconImg->TakeNaturalSize();
    AdjustSize();
}

void TableItemIcon::OnPlayerReceived()
{
    // A disabled animation is left over from an earlier item and mustn't start over a still
    // picture.
    if (_sprAnim && _sprAnim->IsEnabled())
        _sprAnim->Play();
}

void TableItemIcon::SetFallback()
{
    const auto atlas = ResourceLoader::Instance()->Load<ObjectTemplate>(kFolder, "atlas_item_common");
    if (!atlas) {
        // Calling an empty std::function would throw.
        if (onFallback)
            onFallback();
        return;
    }
    _iconImg->SetAtlas(atlas);
    _iconImg->SetSprite("default");
    _iconImg->TakeNaturalSize();
}

void TableItemIcon::AdjustSize()
{
    const float most = GameScript::globalData->GetFloat("ITEM_MAX_WIDTH");
    // Scales by the longer side and keeps the proportions: with a limit of 100, 200 x 50 becomes
    // 100 x 25, while 80 x 40 stays as it is.
    const float larger = float(std::max(_iconImg->Width(), _iconImg->Height()));
    if (most < larger)
        _iconImg->SetSize(
            int(float(_iconImg->Width()) * most / larger), int(float(_iconImg->Height()) * most / larger));
}
