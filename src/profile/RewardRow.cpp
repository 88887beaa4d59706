#include "profile/RewardRow.h"

#include "base/text/Util.h"
#include "data/GameScript.h"
#include "data/tables/ItemGroupScript.h"
#include "data/tables/ItemScript.h"
#include "engine/view/Label.h"
#include "engine/view/Sprite.h"

static constexpr float kItemSide = 40, kGap = 5;
static const SpritePlace kUnknown { "base/texture/game/item", "atlas_item_common", "default" };

static void ShowFitting(
    Sprite& sprite, const std::optional<AtlasSprite>& picture, const SpritePlace& otherwise, float margin)
{
    const auto [atlas, name] = picture.value_or(AtlasSprite());
    bool isOther = false;
    sprite.Object().SetActive(Util::SetUISpriteFit(
        &sprite, { kUnknown.Bundle, atlas, name }, otherwise, isOther, true, kItemSide, kItemSide, margin));
}

void ShowReward(const SceneObject& parent, const AchievementSystemScript::Data& achievement, float itemMargin)
{
    SceneObject& chips = *parent.FindPart("reward_chips");
    SceneObject& item = *parent.FindPart("reward_item");
    Label& amount = *chips.FindPart<Label>("chips");
    const bool hasChips = achievement.rewardChips > Money::Zero, hasItem = achievement.rewardItemIdx != 0;
    amount.SetText("$" + achievement.rewardChips.ToString(",", Money::Unit::Maximum));
    chips.SetActive(hasChips);
    item.SetActive(hasItem);
    if (!hasItem)
        return;

    Sprite& back = *item.FindPart<Sprite>("back");
    const ItemScript& items = *GameScript::itemData;
    const std::string group = items.GetSubGroup(achievement.rewardItemIdx);
    ShowFitting(back, GameScript::itemGroupData->TryGetSubGroupIconBack(group), {}, 0);
    ShowFitting(*item.FindPart<Sprite>("back/item"), items.GetIcon(achievement.rewardItemIdx), kUnknown, itemMargin);
    item.FindPart("add")->SetActive(hasChips);
    Vector3 place = chips.LocalPosition();
    place.X +=
        hasChips ? amount.Object().LocalPosition().X + amount.PrintedSize().X + kGap : -back.Object().LocalPosition().X;
    item.SetLocalPosition(place);
}

void ShowMedal(const SceneObject& parent, const AchievementSystemScript::Data& achievement, float side)
{
    bool isFallback = false;
    Util::SetUISpriteFit(parent.FindPart<Sprite>("back/icon"),
        { "base/texture/ui/popup/profile", achievement.icon.AtlasName, achievement.icon.SpriteName }, kUnknown,
        isFallback, true, side, side);
}
