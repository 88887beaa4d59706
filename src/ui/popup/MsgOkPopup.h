#pragma once
#include "ui/popup/IPopup.h"

class Label;

// A text and OK. Opened with the text and, if wanted, a Callback that runs however the box closes.
class MsgOkPopup : public IPopup {
public:
    static void Describe(ComponentInfo& info);

    void OnInit() override;
    void OnOpen(const AnyValue& data, const AnyValue& subData) override;
    void OnClose() override;
    void OnOK();

private:
    Ref<Label> _message;
    Callback OnEvent;
};
