#pragma once
#include <string>

#include "ui/popup/PopupOf.h"
#include "ui/popup/data/PlainPopupData.h"

class ChoiceList;
class Label;
class ScrollArea;
class Slider;

// Volumes, language, the player's id. Volumes are heard at once and stored when it closes.
class SettingPopup : public PopupOf<SettingPopupData> {
public:
    static void Describe(ComponentInfo& info);

    void OnInit() override;
    void OnOpen(const SettingPopupData& data) override;
    void OnClose() override;

    void OnChangeMusicSlider();
    void OnChangeSoundSlider();
    void OnFacebookSignOut();

private:
    void OpenPrivacyPolicy(SceneObject& button);
    void ShowSignOut();

    Ref<ScrollArea> _panelView;
    Ref<Label> _uid;
    Ref<SceneObject> _facebookLogout;
    Ref<Slider> _musicSlider, _soundSlider;
    Ref<ChoiceList> _popupList;
    float _lastMusicVol = 0, _lastSoundVol = 0; // when it was opened
    std::string _lastLanguageCode;
};
