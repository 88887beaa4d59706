/*
 * Lays out an achievement's reward, chips first and then the item, and shows its medal icon.
 * ShowReward returns where the row ends, measured from the chips part's own place, or 0 without a
 * reward.
 */
#include "profile/RewardRow.h"

#include "base/text/Util.h"
#include "engine/view/Label.h"
#include "engine/view/Sprite.h"
#include "ui/widget/ItemPicture.h"

static constexpr float kItemSide = 40, kGap = 5;
static const SpritePlace kUnknown { "base/texture/game/item", "atlas_item_common", "default" };

float ShowReward(const SceneObject& parent, const AchievementSystemScript::Data& achievement, float itemMargin)
{
    SceneObject& chips = *parent.FindPart("reward_chips");
    SceneObject& item = *parent.FindPart("reward_item");
    Label& amount = *chips.FindPart<Label>("chips");
    const bool hasChips = achievement.rewardChips > Money::Zero, hasItem = achievement.rewardItemIdx != 0;
    amount.SetText("$" + achievement.rewardChips.ToString(",", Money::Unit::Maximum));
    chips.SetActive(hasChips);
    item.SetActive(hasItem);
    // Measured after SetText, as the end depends on the printed amount.
    const float chipsEnd = hasChips ? amount.Object().LocalPosition().X + amount.PrintedSize().X : 0;
    if (!hasItem)
        return chipsEnd;

    Sprite& back = *item.FindPart<Sprite>("back");
    ShowItemBack(back, achievement.rewardItemIdx, kItemSide);
    ShowItem(*item.FindPart<Sprite>("back/item"), achievement.rewardItemIdx, kItemSide, itemMargin);
    item.FindPart("add")->SetActive(hasChips);
    const float backPlace = back.Object().LocalPosition().X;
    // With chips ending at 60 and back at 10 inside the item, begin is 65, and a back 40 wide ends
    // the row at 65 + 10 + 40 = 115. Without chips begin is -10, which puts the back's place where
    // the chips would start.
    const float begin = hasChips ? chipsEnd + kGap : -backPlace;
    Vector3 place = chips.LocalPosition();
    place.X += begin;
    item.SetLocalPosition(place);
    return begin + backPlace + float(back.Width());
}

void ShowMedal(const SceneObject& parent, const AchievementSystemScript::Data& achievement, float side)
{
    bool isFallback = false;
    Util::SetUISpriteFit(parent.FindPart<Sprite>("back/icon"),
        { "base/texture/ui/popup/profile", achievement.icon.AtlasName, achievement.icon.SpriteName }, kUnknown,
        isFallback, true, side, side);
}
