#pragma once
#include "events/DailyBonusSlot.h"
#include "ui/popup/PopupOf.h"
#include "ui/popup/data/BonusPopupData.h"

// The days of the daily bonus around today, whose reward the player has got already.
class DailyBonusPopup : public PopupOf<DailyBonusPopupData> {
public:
    static void Describe(ComponentInfo& info);

    void OnInit() override;
    void OnOpen(const DailyBonusPopupData& data) override;
    Routine BeginOpen() override;
    void OnOK();

private:
    void SetDays(int32_t today, Money reward);
    void PlaceSlots();

    std::vector<Ref<DailyBonusSlot>> _dailyBonusSlots; // from right to left

    // --- set in the object file
    Vector2 rightGap; // where the first one stands; from one to the next
    Vector3 topMiddleBottom; // heights: coming days, passed ones, coming days
};
