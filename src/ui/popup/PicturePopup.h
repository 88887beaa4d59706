#pragma once
#include "engine/core/ComponentInfo.h"
#include "engine/core/SceneObject.h"
#include "engine/view/Picture.h"
#include "ui/UIManager.h"
#include "ui/popup/PopupOf.h"
#include "ui/widget/DownloadTexture.h"

// A pop-up that shows a picture from the web, and that it loads until it has come.
template <class Record> class PicturePopup : public PopupOf<Record> {
public:
    static void Describe(ComponentInfo& info)
    {
        IPopup::Describe(info);
        info.Field("loading", &PicturePopup::loading);
        info.Field("back", &PicturePopup::back);
        info.Handler("OnYes", &PicturePopup::OnYes);
        info.Handler("TextureOnFinish", &PicturePopup::TextureOnFinish);
    }

    void OnInit() override { _bannerLink = this->template FindPart<DownloadTexture>("reward/Texture"); }
    // The next one brings another picture.
    void OnClose() override
    {
        _bannerLink->StopAllRoutines();
        _bannerLink->url.clear();
        _bannerLink->Object().template GetComponent<Picture>()->SetTexture(nullptr);
    }
    virtual void OnYes()
    {
        this->Close();
        UIManager::Instance()->PlayClickSFX();
    }
    void TextureOnFinish() { ShowLoading(false); }

protected:
    void Load(const std::string& url)
    {
        ShowLoading(!url.empty());
        _bannerLink->url = url;
        _bannerLink->StartRoutine(_bannerLink->Reload());
    }

private:
    void ShowLoading(bool isLoading)
    {
        for (const Ref<SceneObject>& part : { loading, back }) {
            if (part)
                part->SetActive(isLoading);
        }
    }

    Ref<DownloadTexture> _bannerLink;
    Ref<SceneObject> loading, back; // there until the picture has come; either may be missing
};
