/*
 * Opens the settings pop-up, works its controls and checks when a change takes effect and when it
 * is stored. Volumes reach the sound manager during the drag, but the option store changes only
 * when the pop-up closes, so tests compare Option before and after Close(). The popup field holds
 * the one opened last, which is the one Close() taps shut.
 */
#include "data/Option.h"
#include "data/UserData.h"
#include "data/texts/LanguageManager.h"
#include "engine/sound/SoundManager.h"
#include "engine/view/ChoiceList.h"
#include "engine/view/Label.h"
#include "engine/view/Slider.h"
#include "tests/ui/PopupTest.h"
#include "ui/popup/PopupType.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace {
class SettingPopupTest : public PopupTest {
protected:
    SettingPopupTest()
    {
        UserData::Create();
        // The first slider values, 0.5 and 0.8, come from these defaults.
        Option::LoadDefaultData();
        LanguageManager::Instance()->Init("en");
    }

    SceneObject& OpenSettings()
    {
        popup = Open(PopupType::Setting);
        return *popup->Object().FindPart("contents/settings/foreground");
    }
    void Close()
    {
        finger.Tap(*popup->Object().FindPart("frame/close"));
        Step(0.5f);
        EXPECT_FALSE(IsOpen(popup));
    }

    Ref<IPopup> popup;
};
} // namespace

TEST_F(SettingPopupTest, VolumesAreHeardAtOnceAndStoredAtTheEnd)
{
    SceneObject& settings = OpenSettings();
    Slider& music = *settings.FindPart<Slider>("music/slider");
    Slider& sound = *settings.FindPart<Slider>("sound/slider");
    EXPECT_FLOAT_EQ(music.Value(), 0.5f);
    EXPECT_FALSE(settings.FindPart("uid/signout")->IsActive()) << "a guest";
    EXPECT_FLOAT_EQ(sound.Value(), 0.8f);

    const Vector2 middle = ScriptedFinger::PlaceOf(music.Object());
    // 900 to the left is far beyond the slider's end, so the value stops at 0.
    finger.Drag(middle, { middle.X - 900, middle.Y });
    EXPECT_EQ(SoundManager::Get().MusicVolume(), 0);
    EXPECT_EQ(Option::GetValue("music"), "0.5");
    Close();
    EXPECT_EQ(Option::GetValue("music"), "0");

    // What wasn't moved isn't stored.
    Option::SetValue("sound", "0.80");
    OpenSettings();
    Close();
    // The slider stands at 0.8, the same number in another spelling. Had closing written it back,
    // the text would have changed.
    EXPECT_EQ(Option::GetValue("sound"), "0.80");
}

TEST_F(SettingPopupTest, AnotherLanguageLogsInAgain)
{
    SceneObject& settings = OpenSettings();
    EXPECT_EQ(settings.FindPart<ChoiceList>("localization/list")->Text(), "English");
    Close();
    EXPECT_THAT(log.Take(), Not(Contains(HasSubstr("Scene change requested"))));

    OpenSettings().FindPart<ChoiceList>("localization/list")->SetText("한국어");
    Close();
    EXPECT_EQ(Option::GetValue("language"), "ko");
    // The reference is from the first opening, so the same object has to serve the second one too.
    EXPECT_EQ(settings.FindPart<Label>("music/title")->Text(), "음악");
    EXPECT_THAT(log.Take(), Contains(HasSubstr("desireScene: Reload")));
    TakeExceptions(); // there is no such scene here
}

TEST_F(SettingPopupTest, PrivacyPolicyOpensInTheBrowser)
{
    finger.Tap(*OpenSettings().FindPart("privacy/openurl"));
    EXPECT_THAT(desktop.OpenedPages(), ElementsAre(HasSubstr("/privacy")));
}
