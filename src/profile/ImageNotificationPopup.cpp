#include "profile/ImageNotificationPopup.h"

#include "engine/core/ComponentInfo.h"
#include "engine/view/Picture.h"
#include "ui/UIManager.h"
#include "ui/widget/DownloadTexture.h"

static constexpr int kMostAtOnce = 5;

void ImageNotificationPopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Field("loading", &ImageNotificationPopup::loading);
    info.Field("back", &ImageNotificationPopup::back);
    info.Handler("OnYes", &ImageNotificationPopup::OnYes);
    info.Handler("TextureOnFinish", &ImageNotificationPopup::TextureOnFinish);
}

void ImageNotificationPopup::OnInit()
{
    _bannerLink = FindPart<DownloadTexture>("reward/Texture");
    PopupManager::Instance()->SetMaxPopupOneTarget(popupType(), kMostAtOnce);
}

void ImageNotificationPopup::OnOpen(const ImageNotificationPopupData& data)
{
    _notiType = data.Type;
    ShowLoading(!data.Url.empty());
    _bannerLink->url = data.Url;
    _bannerLink->StartRoutine(_bannerLink->Reload());
}

// The next one brings another picture.
void ImageNotificationPopup::OnClose()
{
    _bannerLink->StopAllRoutines();
    _bannerLink->Object().GetComponent<Picture>()->SetTexture(nullptr);
}

void ImageNotificationPopup::ShowLoading(bool isLoading)
{
    for (const Ref<SceneObject>& part : { loading, back }) {
        if (part)
            part->SetActive(isLoading);
    }
}

void ImageNotificationPopup::OnYes()
{
    Close();
    UIManager::Instance()->PlayClickSFX();
    if (_notiType == ImgNotificationType::Reward)
        UIManager::Instance()->PlayStackingChipsSFX();
}
