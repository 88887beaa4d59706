#pragma once
#include "ui/popup/IPopup.h"

class Label;

// Asks for leave to send a bug report. Either answer settles the crash.
class BugReportPopup : public IPopup {
public:
    static void Describe(ComponentInfo& info);

    void OnInit() override;
    void OnOpen(const AnyValue& data, const AnyValue& subData) override;
    void OnClose() override { }
    void OnYes();
    void OnNo();

private:
    Ref<Label> _uiTitle, _uiMsg;
};
