/*
 * Checks the screens around the start: the loading bar and its caption, the pulsing logo and a
 * label that follows the language. Each test builds its objects from markup, drives the component
 * under test and steps frames where a width, a fade or a removal takes time. The loading screen is
 * reached through Loading::Instance, which is null again once the screen has gone.
 */
#include "data/GameScript.h"
#include "data/texts/LanguageManager.h"
#include "engine/view/Label.h"
#include "engine/view/Panel.h"
#include "engine/view/Sprite.h"
#include "engine/view/Tweens.h"
#include "tests/GameTest.h"
#include "ui/screen/Loading.h"
#include "ui/screen/LocalizingUILabel.h"
#include "ui/screen/Logo.h"

namespace {
class StartScreensTest : public GameTest {
protected:
    // The mask covers the bar, so its full width of 300 means no progress and 0 means done. The
    // tween is disabled here, so the fade of 0.3 s doesn't run until the screen is told to
    // disappear.
    static constexpr char kLoading[] = R"(<object name="Loading"><Loading/>
        <object name="UI Root"><Panel/><TweenAlpha from="1" to="0" duration="0.3" enabled="false"/>
          <object name="bar">
            <object name="mask"><Sprite width="300" height="20"/></object>
            <object name="progress"><Label text="x"/></object>
          </object>
        </object></object>)";
};

TEST_F(StartScreensTest, BarFollowsProgressUntilAllStepsAreDone)
{
    const Ref<SceneObject> screen = &Make(kLoading);
    Loading& loading = *Loading::Instance();
    const Sprite& mask = *screen->FindPart<Sprite>("UI Root/bar/mask");
    const Label& caption = *screen->FindPart<Label>("UI Root/bar/progress");
    EXPECT_EQ(caption.Text(), "");

    // The mask covers 300 * (1 - progress). For 0.333 that is 200.1, which becomes 201, so a
    // started unit stays covered. Progress outside 0 to 1 is clamped: 1.7 gives 0 and -0.2 gives
    // 300.
    const std::vector<std::pair<float, int>> widths { { 0.5f, 150 }, { 0.333f, 201 }, { 1.7f, 0 }, { -0.2f, 300 } };
    for (const auto& [progress, width] : widths) {
        loading.UpdatePatchProgress(progress, 3, 12);
        app.StepFrame();
        EXPECT_EQ(mask.Width(), width) << progress;
    }
    EXPECT_EQ(caption.Text(), "Downloading contents...3/12");
    // The percentage is cut, not rounded: 42.6 is shown as 42.
    loading.UpdateLoadAssetbundleAndUncompressProgress(0.426f);
    EXPECT_EQ(caption.Text(), "Loading contents...42%");

    bool isComplete = false;
    const auto wait = [](Loading* waited, bool* done) -> Routine {
        co_await waited->WaitForLoadComplated();
        *done = true;
    };
    loading.StartRoutine(wait(&loading, &isComplete));
    // Three reports have to come in before the wait ends: patch, asset bundle and resources. After
    // two of them it still waits.
    loading.OnPatchCompleted(false);
    loading.OnLoadAssetBundleCompleted();
    Step(0.1f);
    EXPECT_FALSE(isComplete);
    loading.OnLoadResourceCompleted();
    Step(0.1f);
    EXPECT_TRUE(isComplete);
    EXPECT_EQ(mask.Width(), 0);
    // Once all is done the bar stays full, whatever progress is written afterwards.
    loading.progress = 0.5f;
    Step(0.1f);
    EXPECT_EQ(mask.Width(), 0);

    loading.Disappear();
    Step(0.2f);
    // The reset comes 0.2 s into a fade of 0.3 s. It has to call off the removal as well as the
    // fade, so the screen must still be there half a second later.
    loading.Reset();
    Step(0.5f);
    ASSERT_TRUE(screen);
    EXPECT_EQ(mask.Width(), 300);
    EXPECT_EQ(screen->FindPart<Panel>("UI Root")->Alpha(), 1);
    loading.Disappear();
    Step(0.4f);
    EXPECT_FALSE(screen);
    EXPECT_FALSE(Loading::Instance());
}

TEST_F(StartScreensTest, LogoPulsesAgainAndAgainAndLeaves)
{
    const Ref<SceneObject> logo = &Make(R"(<object name="Logo"><Logo/>
        <object name="UI Root"><Panel alpha="0"/><TweenAlpha from="1" to="0" duration="0.4" enabled="false"/>
          <object name="pulse"><Widget/><TweenScale from="1 1 1" to="2 2 1" duration="0.5"/>
            <TweenAlpha from="1" to="0" duration="0.2"/><LogoEffect delay="1" interval="1"/></object>
        </object></object>)");
    const Panel& panel = *logo->FindPart<Panel>("UI Root");
    const TweenScale& scale = *logo->FindPart<TweenScale>("UI Root/pulse");
    // The markup says 0, so Logo itself has made the panel visible.
    EXPECT_EQ(panel.Alpha(), 1);
    // Counts how often the scale tween goes from off to on, looking before and after each frame,
    // so a pulse already running isn't counted again.
    const auto pulses = [&](float seconds) {
        int begun = 0;
        for (float time = 0; time < seconds; time += float(App::kFrame)) {
            const bool was = scale.IsEnabled();
            app.StepFrame();
            begun += scale.IsEnabled() && !was;
        }
        return begun;
    };
    // Pulses begin at about 1, 2.5 and 4 s. The three spans end at 0.8, 2.3 and 3.8 s and so hold
    // none, one and one.
    EXPECT_EQ(pulses(0.8f), 0);
    EXPECT_EQ(pulses(1.5f), 1); // 0.5 s long, then 1 s of rest
    EXPECT_EQ(pulses(1.5f), 1);
    logo->GetComponent<Logo>()->DisappearLogo();
    Step(0.2f);
    EXPECT_LT(panel.Alpha(), 1);
    Step(0.3f);
    EXPECT_FALSE(logo);
}

TEST_F(StartScreensTest, LabelFollowsTheLanguage)
{
    SceneObject& object = Make(R"(<object><Label text="-"/><LocalizingUILabel Idx="37"/></object>)");
    const Label& label = *object.GetComponent<Label>();
    // No texts have been set up here yet, so the label keeps the one from its markup in spite of
    // its Idx.
    EXPECT_EQ(label.Text(), "-");
    GameScript::Create();
    LanguageManager::Instance()->Init("en");
    object.GetComponent<LocalizingUILabel>()->SetIdx(39);
    EXPECT_EQ(label.Text(), "Fold");
    LanguageManager::Instance()->ChangeLanguage("ko");
    EXPECT_EQ(label.Text(), "폴드");
    object.Destroy();
    app.StepFrame();
    // The label is gone by now, and a change of language must no longer reach it. This also leaves
    // the language at "en" again.
    LanguageManager::Instance()->ChangeLanguage("en");
}
} // namespace
