/*
 * A message dialog with one button: its record brings the text, picture and callback, while the
 * label and its first height are kept across openings.
 */
#pragma once
#include "ui/popup/PopupOf.h"
#include "ui/popup/data/MsgOkPopupData.h"

class Label;

// A text and OK.
class MsgOkPopup : public PopupOf<MsgOkPopupData> {
public:
    static void Describe(ComponentInfo& info);

    void OnInit() override;
    void OnOpen(const MsgOkPopupData& data) override;
    void OnClose() override;
    void OnOK();

private:
    void MakeRoom();
    void ShowArrived(const AtlasSprite& picture) const;

    Ref<Label> _message;
    int _textHeight = 0; // at least
    Callback OnEvent;
};
