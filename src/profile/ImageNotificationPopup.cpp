/*
 * Shows a picture sent by the server and adds the sound of chips when a reward is confirmed.
 */
#include "profile/ImageNotificationPopup.h"

#include "ui/popup/PopupManager.h"

static constexpr int kMostAtOnce = 5;

void ImageNotificationPopup::OnInit()
{
    PicturePopup::OnInit();
    PopupManager::Instance()->SetMaxPopupOneTarget(popupType(), kMostAtOnce);
}

void ImageNotificationPopup::OnOpen(const ImageNotificationPopupData& data)
{
    // Kept because OnYes is given no data of its own.
    _notiType = data.Type;
    Load(data.Url);
}

void ImageNotificationPopup::OnYes()
{
    PicturePopup::OnYes();
    if (_notiType == ImgNotificationType::Reward)
        UIManager::Instance()->PlayStackingChipsSFX();
}
