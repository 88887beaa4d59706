/*
 * Lets the player set volumes and language, sign out of Facebook and read the privacy policy.
 * OnInit binds the widgets and lists the languages once; OnOpen shows the stored values and
 * remembers them. Volumes are heard while a slider moves, but they are stored only in OnClose,
 * which compares with the remembered values. A new language or a sign-out reloads the game.
 */
#include "lobby/SettingPopup.h"

#include "base/scene/SceneManager.h"
#include "client/GameClient.h"
#include "client/facebook/FacebookManager.h"
#include "client/login/GameLogin.h"
#include "client/player/MyUserData.h"
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "data/Option.h"
#include "data/texts/LanguageManager.h"
#include "data/texts/SupportLanguageScript.h"
#include "engine/basics/Numbers.h"
#include "engine/core/ComponentInfo.h"
#include "engine/device/Desktop.h"
#include "engine/sound/SoundManager.h"
#include "engine/view/Button.h"
#include "engine/view/ChoiceList.h"
#include "engine/view/Label.h"
#include "engine/view/ScrollArea.h"
#include "engine/view/Slider.h"
#include "ui/UIManager.h"

static constexpr float kSignOutGap = 10; // between the id and the button

void SettingPopup::Describe(ComponentInfo& info)
{
    // Adds the handlers that every pop-up has; without it only the three below would be known.
    IPopup::Describe(info);
    info.Handler("OnChangeMusicSlider", &SettingPopup::OnChangeMusicSlider);
    info.Handler("OnChangeSoundSlider", &SettingPopup::OnChangeSoundSlider);
    info.Handler("OnFacebookSignOut", &SettingPopup::OnFacebookSignOut);
}

void SettingPopup::OnInit()
{
    _panelView = FindPart<ScrollArea>("contents/settings");
    _uid = FindPart<Label>("contents/settings/foreground/uid/value");
    _facebookLogout = FindPart("contents/settings/foreground/uid/signout");
    _musicSlider = FindPart<Slider>("contents/settings/foreground/music/slider");
    _soundSlider = FindPart<Slider>("contents/settings/foreground/sound/slider");
    _popupList = FindPart<ChoiceList>("contents/settings/foreground/localization/list");
    FindPart<Button>("contents/settings/foreground/privacy/openurl")
        ->AddClick({ this, &SettingPopup::OpenPrivacyPolicy });

    const SupportLanguageScript& languages = *GameScript::supportLanguage;
    // Each item shows the language's own name and carries its code as data, which OnClose reads
    // back.
    for (const std::string& code : languages.GetCodes())
        _popupList->AddItem(languages.GetLocalName(code), code);
}

static float StoredVolume(const char* option)
{
    // An option that is missing or no number counts as 0, as it does for the music in the main
    // menu.
    return ParseNumber<float>(Option::GetValue(option).value_or("")).value_or(0);
}

void SettingPopup::OnOpen(const SettingPopupData&)
{
    _uid->SetText(std::to_string(MyUserData::Instance()->playerUid()));
    // Needs the uid's text to be set already, as the button's place depends on its printed width.
    ShowSignOut();
    _lastSoundVol = StoredVolume("sound");
    _soundSlider->SetValue(_lastSoundVol);
    _lastMusicVol = StoredVolume("music");
    _musicSlider->SetValue(_lastMusicVol);
    _lastLanguageCode = LanguageManager::Instance()->langCode();
    // Sets only the text and picks no item, so OnClose falls back on _lastLanguageCode when the
    // player chooses nothing.
    _popupList->SetText(GameScript::supportLanguage->GetLocalName(_lastLanguageCode));
    // The pop-up may have been closed while its panel was still swinging; that movement has to end
    // before the panel goes to its start.
    _panelView->StopSpring();
    _panelView->GoToStart();
}

void SettingPopup::ShowSignOut()
{
    const bool isLogin = FacebookManager::Instance()->IsLogin();
    _facebookLogout->SetActive(isLogin);
    Vector3 place = _facebookLogout->LocalPosition();
    // Uids differ in length, so the button follows the text: with the label at 100 and 80 printed,
    // it stands at 190.
    place.X = _uid->Object().LocalPosition().X + _uid->PrintedSize().X + kSignOutGap;
    _facebookLogout->SetLocalPosition(place);
}

void SettingPopup::OnClose()
{
    // Writes only what has changed. Both volumes come before the language, whose test may leave
    // the method early.
    if (_soundSlider->Value() != _lastSoundVol)
        Option::SetValue("sound", PrintNumber(_soundSlider->Value()));
    if (_musicSlider->Value() != _lastMusicVol)
        Option::SetValue("music", PrintNumber(_musicSlider->Value()));

    const std::string language = _popupList->Data().GetOr(_lastLanguageCode);
    if (language == _lastLanguageCode)
        return;
    // The choice has to be made and stored before the reload, which starts the game again with it.
    LanguageManager::Instance()->ChangeLanguage(language);
    Option::SetValue("language", language);
    SceneManager::Instance()->ChangeScene(SceneType::Reload);
}

// For hearing the change at once; the option itself is left alone until the pop-up closes.
void SettingPopup::OnChangeMusicSlider() { SoundManager::Get().SetMusicVolume(_musicSlider->Value()); }
void SettingPopup::OnChangeSoundSlider() { SoundManager::Get().SetEffectVolume(_soundSlider->Value()); }

void SettingPopup::OnFacebookSignOut()
{
    UIManager::Instance()->PlayClickSFX();
    // Comes before the reload, so that the game starts again without the old login.
    GameClient::Instance()->gameLogin()->SignOut();
    SceneManager::Instance()->ChangeScene(SceneType::Reload);
}

void SettingPopup::OpenPrivacyPolicy(SceneObject&)
{
    UIManager::Instance()->PlayClickSFX();
    // The address comes from the game's data; when it has none, an empty text is passed on.
    Desktop::Get().OpenInBrowser(GameScript::globalData->GetData("PRIVACY_POLICY_URL").value_or(""));
}
