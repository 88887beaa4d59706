#pragma once
#include "ui/popup/IPopup.h"

class Label;

// A question with Yes and No. Opened with the text and an Answer, which runs however the box closes; only Yes is true.
class MsgYesNoPopup : public IPopup {
public:
    static void Describe(ComponentInfo& info);
    using Answer = Delegate<bool>;

    void OnInit() override;
    void OnOpen(const AnyValue& data, const AnyValue& subData) override;
    void OnClose() override;
    void OnYes() { Reply(true); }
    void OnNo() { Reply(false); }

private:
    void Reply(bool isYes);

    Ref<Label> _message;
    bool IsYes = false;
    Answer OnEvent;
};
