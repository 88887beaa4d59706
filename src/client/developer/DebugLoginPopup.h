#pragma once
#include "ui/popup/PopupOf.h"
#include "ui/popup/data/PlainPopupData.h"

// Shows the saved addresses of a developer's servers.
class DebugLoginPopup : public PopupOf<DebugLoginPopupData> {
public:
    static void Describe(ComponentInfo& info);

    void OnInit() override { SetLayer(PopupLayer::Top); }
    void OnOpen(const DebugLoginPopupData& data) override;
    void OnDebugLogin();
};
