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
};
