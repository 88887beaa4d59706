#pragma once
#include "ui/popup/ToastPopup.h"

// The dealer tells the player something. It is opened like a toast, with the same data.
class DealerGuidePopup : public ToastPopup {
public:
    void OnInit() override
    {
        ToastPopup::OnInit();
        SetClosable(true);
    }
    using ToastPopup::OnOpen;
    void OnOpen(const AnyValue& data, const AnyValue&) override
    {
        ToastPopup::OnOpen(RecordIn<DealerGuidePopupData>(data));
    }
};
