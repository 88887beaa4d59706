#pragma once
#include "data/tables/AchievementSystemScript.h"

class SceneObject;

// Shows what an achievement gives, chips or an item or both side by side, in the parts "reward_chips" and "reward_item"
// of an object. Returns how wide they are together.
float ShowReward(const SceneObject& parent, const AchievementSystemScript::Data& achievement, float itemMargin);
// Its medal, within a square.
void ShowMedal(const SceneObject& parent, const AchievementSystemScript::Data& achievement, float side);
