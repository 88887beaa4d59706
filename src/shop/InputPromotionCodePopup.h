#pragma once
#include "ui/popup/PopupOf.h"
#include "ui/popup/data/PromotionPopupData.h"

class Button;
class TextField;

// Takes a coupon's code, in capital letters, and sends it.
class InputPromotionCodePopup : public PopupOf<PromotionInputPopupData> {
public:
    static void Describe(ComponentInfo& info);

    void OnInit() override;
    void OnOpen(const PromotionInputPopupData& data) override;
    void OnYes();
    void OnNo();

private:
    void OnChanged();

    std::string _unanswered; // the last code, if nobody knows whether it counts
    Ref<TextField> _nameInputLabel;
    Ref<Button> _YesButton;
};
