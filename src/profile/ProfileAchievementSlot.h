#pragma once
#include "engine/core/SceneObject.h"
#include "profile/AchievementSystem.h"

// A row in the list of achievements: a category, an achievement, or the gap before the next category.
class ProfileAchievementSlot : public Component {
public:
    static void Describe(ComponentInfo& info);
    static constexpr float kGapHeight = 20; // as in its object file

    void SetData(const AchievementSystem::Data* data, bool justChanged = false);

    void OnClaim();
    void OnDetailInfo();

private:
    void UpdateProgress(const AchievementSystem::Data& data, bool justChanged);
    void ShowCompleted(bool isCompleted, bool justChanged);
    void ShowClaimable(bool isClaimable);
    void ShowAgain();

    uint16_t _idx = 0; // in the game data; 0 for a gap
    Ref<SceneObject> _look; // of its two, "category" and "item"
};
