#pragma once
#include "engine/basics/Random.h"
#include "ui/popup/PopupOf.h"
#include "ui/popup/data/AwardPopupData.h"

class RowList;

// The chips for each level that the player has just reached.
class LevelUpRewardPopup : public PopupOf<LevelUpRewardPopupData> {
public:
    void OnInit() override;
    void OnOpen(const LevelUpRewardPopupData& data) override;

private:
    void OnUpdateHandsWonSlot(SceneObject& line, int number, int index);
    void Celebrate(const SceneObject& frame) const;
    void SetRewardInfo(const SceneObject& box, size_t index) const;
    void ShowChips(const SceneObject& box, size_t index) const;

    Data _data; // the highest level first
    Ref<RowList> _levelUpRewardWrapContent;
    Random _random;
};
