#pragma once
#include "ui/popup/PopupOf.h"
#include "ui/popup/data/EventPopupData.h"

class UISpriteAnimationEx;

// The gift box, and the chocolates that open it.
class ValentinesDayPopup : public PopupOf<ValentinesDayPopupData> {
public:
    static void Describe(ComponentInfo& info);

    void OnOpen(const ValentinesDayPopupData& data) override;
    void OnClose() override { StopRoutine(CoDrawItemIcon); }

    void SetChocolateCount(int32_t count);
    void GiftBoxClick();
    void GiftBoxOffClick(); // offers chips: who plays gets chocolates
    // While the box opens, what may lie in it flashes by.
    void GiftBoxOpenStart();
    void GiftBoxOpenStop();

private:
    Routine DrawItemIcons();
    RoutineHandle CoDrawItemIcon;
};
