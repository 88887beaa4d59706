#pragma once
#include "ui/popup/PopupOf.h"
#include "ui/popup/data/EventPopupData.h"

// What lay in the gift box.
class ValentinesResultPopup : public PopupOf<ValentinesResultPopupData> {
public:
    void OnInit() override;
    void OnOpen(const ValentinesResultPopupData& data) override;
};
