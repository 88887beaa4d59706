#pragma once
#include "ui/popup/PopupOf.h"
#include "ui/popup/data/BonusPopupData.h"

// Tells in the shop that the first pack is doubled.
class FirstPurchaseGuidePopup : public PopupOf<FirstPurchaseGuidePopupData> {
public:
    static void Describe(ComponentInfo& info);

    void OnOpen(const FirstPurchaseGuidePopupData& data) override;
    void OnOK();
};
