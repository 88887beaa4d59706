#pragma once
#include <array>

#include "engine/core/Component.h"
#include "minigames/SlotMachineData.h"

class Button;
class Sprite;

// The three levels of bets: a button for each, and the machine's colours.
class minBetUI : public Component {
public:
    // The light on the pay table takes the level's colour, too.
    void Init(Sprite* scoreEffect);
    void SetLowestBet(MinBetType level, const std::string& text);
    void changeMinBetUI(MinBetType level); // the buttons
    void changeMinBetButtonsUI(MinBetType level); // the machine

private:
    Ref<Sprite> _back, _scoreEffect, _title, _sign;
    std::array<Ref<Button>, 3> _buttons;
};
