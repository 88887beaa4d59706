#pragma once
#include "ui/popup/MsgYesNoPopup.h"

// The same question above all other pop-ups: for leaving the table or the game.
class TopMsgYesNoPopup : public MsgYesNoPopup {
public:
    void OnInit() override
    {
        MsgYesNoPopup::OnInit();
        SetLayer(PopupLayer::Top);
    }
    using MsgYesNoPopup::OnOpen;
    void OnOpen(const AnyValue& data, const AnyValue&) override
    {
        MsgYesNoPopup::OnOpen(RecordIn<TopMsgYesNoPopupData>(data));
    }
};
