#pragma once
#include "protocol/Money.h"
#include "table/controls/ActionStrip.h"

// Toggles with which the player chooses ahead while others act.
class TableActionControlWaitUI : public ActionStrip {
public:
    // A toggle that appears or leaves is off.
    void Enable(GameAction action, bool isEnable) override;
    // A call was chosen for one amount and doesn't hold for another.
    void SetCallAmount(Money amount);

    // Chosen, and still offered.
    bool IsToggle(GameAction action) const;
    void SetAllOff();

private:
    void OnShowing() override { SetAllOff(); }
    void OnHidden() override { SetAllOff(); }
    void SetOff(GameAction action);

    Money _callAmount;
};
