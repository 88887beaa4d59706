/*
 * Fills the popup from the game data of one achievement: texts, background, medal and a centred
 * reward row.
 */
#include "profile/AchievementInfoPopup.h"

#include "data/GameScript.h"
#include "data/texts/ScriptStringScript.h"
#include "engine/view/Label.h"
#include "engine/view/Sprite.h"
#include "profile/RewardRow.h"

static constexpr float kMedal = 80;

void AchievementInfoPopup::OnOpen(const AchievementInfoPopupData& data)
{
    const auto* const achievement = GameScript::contents.achievementSystemData->GetData(data.AchievementIdx);
    // Checked before a part is touched, since the lines below use the entry without asking.
    if (!achievement)
        throw std::invalid_argument("there is no achievement " + std::to_string(data.AchievementIdx));
    FindPart<Label>("title")->SetText(GameScript::scriptStringData->GetTitle(achievement->titleIdx));
    FindPart<Label>("desc")->SetText(GameScript::scriptStringData->GetDesc(achievement->descIdx));
    FindPart<Sprite>("back")->SetSprite(achievement->parentIdx == 0 ? "ico_box_big" : "ico_box_small");
    ShowMedal(Object(), *achievement, kMedal);

    SceneObject& reward = *FindPart("reward");
    // A result of 120 from ShowReward puts the row at x = -60, so that it lies centred around 0;
    // its height stays.
    reward.SetLocalPosition({ -ShowReward(reward, *achievement, 0) / 2, reward.LocalPosition().Y });
}
