#pragma once
#include <memory>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/ObjectTemplate.h"
#include "minigames/SlotMachineData.h"
#include "protocol/ResultCode.h"
#include "ui/widget/IncreasingNumber.h"

class Label;
class Reel;
class Sprite;
class mainButtons;
class minBetUI;

// The slot machine's panel: reels, bets, buttons and amounts. It asks the server for one spin at a time.
class slotmachineGame : public Component {
public:
    static void Describe(ComponentInfo& info);

    void Init(SceneObject& machine);
    const std::vector<Ref<Reel>>& Reels() const { return _reels; }

    SlotStateType SlotMachineState = SlotStateType::kReady;
    SlotPlayModeType playModeTypeState = SlotPlayModeType::kSlotPlayManual;
    PlaySlotMachineData PlaySlotdata; // the last spin's

    // False when no spin can begin with this answer: one is running already, or it doesn't fit the reels.
    bool PlaySlotMachine(PlaySlotMachineData data);
    void ShowResult();
    void EndSpin();

    // --- what is pressed
    void PlayButtonOnPress();
    void PlayButtonOnRelease();
    void PlayButtonClick();
    void BetButtonClick();
    void MaxBetButtonClick();
    void minBet01Click() { ChooseLevel(MinBetType::kMinBet1); }
    void minBet02Click() { ChooseLevel(MinBetType::kMinBet2); }
    void minBet03Click() { ChooseLevel(MinBetType::kMinBet3); }

private:
    void OnFrame() override;
    void OnUpdateUserData();
    void BuildReels();
    void SetPlayMode(SlotPlayModeType mode);
    void SendPlaySlotMachine();
    void FailSpin(ResultCode result);
    Routine ExplainRefusal(ResultCode result);
    void SetBet(size_t index);
    void ChooseLevel(MinBetType level);

    Asset<ObjectTemplate> _reelObject;
    int _reelCount = 3;
    std::vector<Ref<Reel>> _reels;

    Ref<Sprite> _winLine;
    Ref<minBetUI> _levels;
    Ref<mainButtons> _buttons;
    Ref<Label> _betLabel, _maxBetLabel, _bankrollLabel, _winLabel, _todayLabel;
    std::unique_ptr<IncreasingUint> _win;
    int64_t _shownWin = -1;

    MinBetType _level = MinBetType::kMinBet1;
    size_t _betIndex = 0; // in the level's list
    Money _bet;
    float _heldSeconds = 0; // the spin button
    bool _isPressUsed = false; // it has changed the mode, so its click does nothing
};
