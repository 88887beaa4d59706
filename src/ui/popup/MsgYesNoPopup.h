/*
 * Both buttons go through Reply and differ only in the answer they give; the label is looked up
 * once, while the callback is replaced at each opening.
 */
#pragma once
#include "ui/popup/PopupOf.h"
#include "ui/popup/data/MsgYesNoPopupData.h"

class Label;

// A question with Yes and No.
class MsgYesNoPopup : public PopupOf<MsgYesNoPopupData> {
public:
    static void Describe(ComponentInfo& info);

    void OnInit() override;
    void OnOpen(const MsgYesNoPopupData& data) override;
    void OnClose() override;
    void OnYes() { Reply(true); }
    void OnNo() { Reply(false); }

private:
    void Reply(bool isYes);

    Ref<Label> _message;
    bool IsYes = false;
    Delegate<bool> OnEvent;
};
