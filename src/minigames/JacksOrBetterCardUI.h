#pragma once
#include "minigames/ICardUI.h"

// A card of the video poker.
class JacksOrBetterCardUI : public ICardUI {
private:
    void ProcAppend() override { }
};
