#pragma once
#include "profile/AchievementSystem.h"
#include "profile/IProfilePage.h"

class UIWrapContentEx;

// What the player has reached, and what he gets for it. Of others nothing is shown.
class ProfilePageAchievement : public IProfilePage {
public:
    static void Describe(ComponentInfo& info);

    void Init(IProfilePopup* profilePopup) override;
    void OnOpen() override;
    Routine LoadPageData() override;

    void OnOpenMyPage();

private:
    Box HandleQueryBounds(int arrIndex) const; // of a row, which hangs down from its object
    float HeightOf(int rows) const; // of the first ones
    void OnAdded(SceneObject& slot, int arrIndex);
    void OnUpdateAchievementState(const AchievementSystem::Data& data);
    Routine MoveOn(int arrIndex);
    void MoveSlotBySortedArrIndex(int arrIndex, bool withSpring);

    Ref<UIWrapContentEx> _wrapContents;
    Ref<SceneObject> _contents, _notice;
    RoutineHandle _moving; // to the next reward
};
