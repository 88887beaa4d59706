#pragma once
#include "ui/popup/PopupOf.h"
#include "ui/popup/data/AwardPopupData.h"

class DownloadTexture;

// News from the server as a picture.
class ImageNotificationPopup : public PopupOf<ImageNotificationPopupData> {
public:
    static void Describe(ComponentInfo& info);

    void OnInit() override;
    void OnOpen(const ImageNotificationPopupData& data) override;
    void OnClose() override;

    void OnYes();
    void TextureOnFinish() { ShowLoading(false); }

private:
    void ShowLoading(bool isLoading);

    ImgNotificationType _notiType = ImgNotificationType::None;
    Ref<DownloadTexture> _bannerLink;
    Ref<SceneObject> loading, back; // there until the picture has come; either may be missing
};
