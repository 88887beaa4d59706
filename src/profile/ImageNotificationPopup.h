/*
 * Adds to the common picture pop-up a limit on how many are open and a chip sound for rewards.
 */
#pragma once
#include "ui/popup/PicturePopup.h"
#include "ui/popup/data/AwardPopupData.h"

// News from the server as a picture.
class ImageNotificationPopup : public PicturePopup<ImageNotificationPopupData> {
public:
    void OnInit() override;
    void OnOpen(const ImageNotificationPopupData& data) override;
    void OnYes() override;

private:
    ImgNotificationType _notiType = ImgNotificationType::None;
};
