#pragma once
#include "ui/popup/PopupOf.h"
#include "ui/popup/data/BonusPopupData.h"

// Tells that the player got chips for nothing, how many and why.
class FreeChipsConfirmPopup : public PopupOf<FreeChipsConfirmPopupData> {
public:
    static void Describe(ComponentInfo& info);

    void OnInit() override;
    void OnOpen(const FreeChipsConfirmPopupData& data) override;
    void OnOK();
    void OnShop();
};
