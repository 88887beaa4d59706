#pragma once
#include "engine/core/Component.h"
#include "minigames/SlotMachineData.h"

class Button;
class Sprite;

// Spin, change the bet, bet the most.
class mainButtons : public Component {
public:
    void Init();

    bool IsSpinHeld() const;
    // In auto mode the spin button works on: it ends that mode.
    void SetMainButtonsEnabled(bool isEnabled, SlotPlayModeType mode);
    void ChangeSlotStartButton(SlotPlayModeType mode);

private:
    Ref<Button> _slotStart, _bet, _maxBet;
    Ref<Sprite> _slotStartBack;
    Ref<SceneObject> _holdHint, _stopHint; // below the spin button
};
