/*
 * Finds the three buttons of the slot machine and switches their state and pictures as the play
 * mode changes. Init has to run first, since the other methods use the parts it finds.
 */
#include "minigames/mainButtons.h"

#include "engine/core/SceneObject.h"
#include "engine/view/Button.h"
#include "engine/view/Input.h"
#include "engine/view/Sprite.h"

void mainButtons::Init()
{
    _slotStart = FindPart<Button>("slotButton");
    _slotStartBack = FindPart<Sprite>("slotButton/Background");
    _holdHint = FindPart("hold");
    _stopHint = FindPart("stop");
    _bet = FindPart<Button>("betButton");
    _maxBet = FindPart<Button>("maxbetButton");
}

bool mainButtons::IsSpinHeld() const { return Input::Get().IsHeldOn(_slotStart->Object()); }

void mainButtons::SetMainButtonsEnabled(bool isEnabled, SlotPlayModeType mode)
{
    _slotStart->SetEnabled(isEnabled || mode == SlotPlayModeType::kSlotPlayAuto);
    _bet->SetEnabled(isEnabled);
    _maxBet->SetEnabled(isEnabled);
}

void mainButtons::ChangeSlotStartButton(SlotPlayModeType mode)
{
    // The modes in between, while a press is still undecided, leave pictures and hints as they
    // were.
    if (mode != SlotPlayModeType::kSlotPlayManual && mode != SlotPlayModeType::kSlotPlayAuto)
        return;
    const bool isAuto = mode == SlotPlayModeType::kSlotPlayAuto;
    _holdHint->SetActive(!isAuto);
    _stopHint->SetActive(isAuto);
    // The last digit picks the look: in auto mode a press shows btn_autospin_02 and a disabled
    // button btn_autospin_03.
    const std::string name = isAuto ? "btn_autospin_0" : "btn_spin_0";
    _slotStartBack->SetSprite(name + "1");
    _slotStart->SetSprite(Button::Look::Hover, name + "1");
    _slotStart->SetSprite(Button::Look::Pressed, name + "2");
    _slotStart->SetSprite(Button::Look::Disabled, name + "3");
    _slotStart->SetSprite(Button::Look::Normal, name + "1");
}
