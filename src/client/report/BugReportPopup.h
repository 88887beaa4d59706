#pragma once
#include "ui/popup/PopupOf.h"
#include "ui/popup/data/PlainPopupData.h"

class Label;

// Asks for leave to send a bug report. Either answer settles the crash.
class BugReportPopup : public PopupOf<BugReportPopupData> {
public:
    static void Describe(ComponentInfo& info);

    void OnInit() override;
    void OnOpen(const BugReportPopupData& data) override;
    void OnYes();
    void OnNo();

private:
    Ref<Label> _uiTitle, _uiMsg;
};
