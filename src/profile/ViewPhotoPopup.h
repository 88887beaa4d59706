/*
 * Declares a popup that receives its photo on opening and closes on OK.
 */
#pragma once
#include "ui/popup/PopupOf.h"
#include "ui/popup/data/PhotoPopupData.h"

// Another player's photo, large.
class ViewPhotoPopup : public PopupOf<ViewPhotoPopupData> {
public:
    static void Describe(ComponentInfo& info);

    void OnOpen(const ViewPhotoPopupData& data) override;

    void OnOK();
};
