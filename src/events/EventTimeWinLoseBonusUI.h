#pragma once
#include "events/EventPlate.h"
#include "protocol/GameTypes.h"
#include "protocol/Money.h"

class Label;
class TweenScale;

// The collected bonus in a corner of the menu and the tables: its amount, and the time until it can be claimed or the
// button for it. It is always there, and hidden while the event doesn't run.
class EventTimeWinLoseBonusUI : public EventPlate {
public:
    static void Describe(ComponentInfo& info);
    // Puts it into UIManager.
    static void Create();

    // Either the button or a countdown that begins now; without a time the running one goes on.
    void SetActiveUI(bool isClaim, int32_t rewardTime, uint64_t rewardChips);
    void SetActiveUI(bool isClaim, int32_t rewardTime);
    void SetActiveUI(bool isClaim);
    void AddChips(EventTimeWinLoseBonusRewardType rewardType, uint64_t addChips, uint64_t totChips);

    void GetReward();
    void SetIsAddChipEffectDone() { _isAddChipEffectDone = true; }

private:
    void Init();
    void OnTimeUp() override;
    void DrawChips();
    Routine PlayAddChips(EventTimeWinLoseBonusRewardType rewardType, uint64_t addChips);

    Money _rewardChips;
    Ref<SceneObject> _time, _rewardButton;
    Ref<Label> _chips;
    Ref<TweenScale> _addChipsEffect;
    RoutineHandle CoAddChipsEffect;
    bool _isAddChipEffectDone = false;
};
