#pragma once
#include "ui/popup/PopupOf.h"
#include "ui/popup/data/PlainPopupData.h"

class Button;
class TextField;

// The player takes another name, if the server lets him.
class ChangeNamePopup : public PopupOf<ChangeNamePopupData> {
public:
    static void Describe(ComponentInfo& info);

    void OnInit() override;
    void OnOpen(const ChangeNamePopupData& data) override;

    void OnYes();
    void OnNo();

private:
    void OnTyped();
    void ForgetWish() { _wish.clear(); }

    std::string _wish; // until the server has agreed
    Ref<TextField> _nameInputLabel;
    Ref<Button> _YesButton;
};
