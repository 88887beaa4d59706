#pragma once
#include "ui/popup/IPopup.h"

// Shows the saved addresses of a developer's servers.
class DebugLoginPopup : public IPopup {
public:
    static void Describe(ComponentInfo& info);

    void OnInit() override { SetLayer(PopupLayer::Top); }
    void OnOpen(const AnyValue& data, const AnyValue& subData) override;
    void OnClose() override { }
    void OnDebugLogin();
};
