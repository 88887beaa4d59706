/*
 * Checks the UI manager and its neighbours inside the running game: pop-ups on both targets, the
 * back key, gestures, sounds, the loading overlay, the spinner and the measures of the screen. The
 * tests stand on the PopupTest fixture, act through the managers or the scripted finger, and step
 * time where an effect needs it before they look. Steps within a test build on each other, since
 * pop-ups, loaders and screen sizes stay as the step before left them.
 */
#include "base/resource/ResourceLoader.h"
#include "base/scene/ApplicationManager.h"
#include "engine/basics/EnumNames.h"
#include "engine/sound/SoundManager.h"
#include "engine/view/Camera.h"
#include "engine/view/ScreenInfo.h"
#include "engine/view/Tweens.h"
#include "tests/ui/PopupTest.h"
#include "ui/BackKey.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/ToastPopup.h"
#include "ui/popup/data/MsgOkPopupData.h"
#include "ui/screen/IngameLoadingUI.h"
#include "ui/screen/SceneLoadingUI.h"
#include "ui/screen/ScreenManager.h"

using testing::ElementsAre;

static constexpr int kEscape = 27;

TEST_F(PopupTest, TheCurrentTableIsAskedForEachTime)
{
    // The function below reads this variable by reference, so assigning it later changes the
    // answer without setting a new function. While it is null, the pop-up lands on the common
    // target.
    Ref<PopupTarget> current;
    ui->findCurrentTableTarget = [&] { return current; };
    ui->OpenPopupCurrentTable(MsgOkPopupData());
    Step(0.5f);
    EXPECT_TRUE(ui->IsOpenedPopupCommon(PopupType::MsgOk, false));
    current = table;
    EXPECT_FALSE(ui->IsOpenedPopupCurrentTable(PopupType::MsgOk, false));
    ui->OpenPopupCurrentTable(MsgOkPopupData());
    Step(0.5f);
    // Two MsgOk are open here, one on each target. Only the table's may go, which shows that
    // closing by type keeps to its target.
    ui->CloseAllPopupsCurrentTable(PopupType::MsgOk, true, true);
    EXPECT_FALSE(manager->IsOpenedPopupTarget(table, PopupType::MsgOk, false));
    EXPECT_TRUE(ui->IsOpenedPopupCommon(PopupType::MsgOk, false));
}

TEST_F(PopupTest, BackKeyClosesWhatLiesInFrontThenAsksToQuit)
{
    ApplicationManager::Instance()->AddBackKeyRule(&BackKey::ClosePopup);
    ApplicationManager::Instance()->AddBackKeyRule(&BackKey::AskToQuit);
    ui->findCurrentTableTarget = [this] { return table; };
    const auto back = [this] {
        finger.PressKey(kEscape);
        Step(0.5f);
    };
    // The second is opened later but on the table, so the order of closing tells whether the layer
    // or the time of opening decides.
    const Ref<IPopup> first = Open(PopupType::MsgOk), second = Open(PopupType::MsgYesNo, table);
    Open(ToastPopup::CreateData("", "Hi", 99));
    back();
    EXPECT_FALSE(IsOpen(first));
    EXPECT_TRUE(IsOpen(second)) << "a table's lie below the common ones";
    back();
    EXPECT_FALSE(IsOpen(second));

    back(); // only the toast is left
    const Ref<IPopup> question = manager->GetOpenedFirstPopup(PopupType::TopMsgYesNo);
    ASSERT_TRUE(question);
    back(); // no
    EXPECT_FALSE(IsOpen(question));
    EXPECT_FALSE(app.HasQuit());
    // The answer no closed the question without quitting, so this press has to bring up a new one,
    // which is then answered with yes.
    back();
    finger.Tap(*manager->GetOpenedFirstPopup(PopupType::TopMsgYesNo)->Object().FindPart("yes"));
    Step(0.1f);
    EXPECT_TRUE(app.HasQuit());
}

TEST_F(PopupTest, GesturesBecomeEvents)
{
    std::vector<std::string> told;
    // Only the whole part of X is noted. The gestures are laid out so that X alone tells their
    // places apart.
    const auto at = [](Vector2 place) { return std::to_string(int(place.X)); };
    struct Listener : Entity {
    } listener; // hears nothing after this test: one that failed may have left a finger on the screen
    ui->onPanStarted.Add(&listener, [&](Camera*, Vector2 start) { told.push_back("start " + at(start)); });
    ui->onPanCompleted.Add(&listener, [&](Camera* camera, Vector2 start, Vector2 last) {
        EXPECT_TRUE(camera);
        told.push_back("end " + at(last));
    });
    ui->onTap.Add(&listener, [&](Camera*, Vector2 place) { told.push_back("tap " + at(place)); });
    ui->onFlicked.Add(&listener, [&](Camera*, Vector2 place, Vector2) { told.push_back("flick " + at(place)); });

    finger.Tap({ 200, 300 });
    // The exchange empties the list while reading it, so each check sees the events of its own
    // gesture only.
    EXPECT_THAT(std::exchange(told, {}), ElementsAre("tap 200"));
    finger.Drag({ 200, 300 }, { 500, 300 });
    EXPECT_THAT(std::exchange(told, {}), ElementsAre("start 200", "end 500"));
    // A flick is a pan as well: it is told between the pan's start and its end.
    finger.Flick({ 600, 300 }, { 200, 300 });
    EXPECT_THAT(std::exchange(told, {}), ElementsAre("start 600", "flick 200", "end 200"));
    // This moves 80 across but 300 along Y. Such a mainly vertical move is told neither as a flick
    // nor as a pan.
    finger.Flick({ 600, 300 }, { 520, 600 }); // as lists are scrolled
    EXPECT_THAT(std::exchange(told, {}), ElementsAre());

    finger.Press({ 200, 300 });
    Step(0.1f);
    finger.MoveTo({ 400, 300 });
    Step(0.1f);
    // The finger is never lifted, so the pause alone has to end the pan, at the last place it
    // reached, 400.
    Pause(60);
    EXPECT_THAT(std::exchange(told, {}), ElementsAre("start 200", "end 400"));
}

TEST_F(PopupTest, SoundsGoToTheirTable)
{
    const size_t before = SoundManager::Get().Playing().size();
    ui->PlayClickSFX();
    EXPECT_EQ(SoundManager::Get().Playing().size(), before + 1);

    int inSpace = 0;
    // The hook has to return a source by reference, and this one outlives the call. The hook
    // doesn't play it, so the count of playing sounds stays at before + 1.
    SoundSource& source = Make("<object><SoundSource/></object>").GetComponent<SoundSource>()[0];
    ui->playInSpace = [&](IGameSpaceItem&, const Asset<SoundClip>& clip, SoundOptions) -> SoundSource& {
        // Adds 1 only if a clip was really loaded, so a missing sound would leave the count at 0.
        inSpace += bool(clip);
        return source;
    };
    ui->PlayStackingChipsSFX(reinterpret_cast<IGameSpaceItem*>(ui)); // only handed on
    EXPECT_EQ(inSpace, 1);
    EXPECT_EQ(SoundManager::Get().Playing().size(), before + 1);
}

TEST_F(PopupTest, TheScreenStaysDarkWhileAnybodyLoads)
{
    SceneLoadingUI& loading = *ui->sceneLoadingUI();
    const SceneObject& overlay = *ui->commonLayer()->FindPart("sceneloading");
    const auto back = [&] { return overlay.GetComponent<TweenAlpha>()->Value(); };
    const auto fore = [&] { return overlay.FindPart<TweenAlpha>("fore")->Value(); };

    // The handle is true while its routine runs. The overlay darkens in two stages: after 0.15 s
    // the back has begun and the fore is still at 0.
    const RoutineHandle shown = loading.StartRoutine(loading.BeginLoad("sceneload_menu"));
    Step(0.15f);
    EXPECT_GT(back(), 0);
    EXPECT_EQ(fore(), 0);
    EXPECT_TRUE(shown);
    Step(0.4f);
    // Each alpha ends at 1, so a sum of 2 means that both are fully drawn.
    EXPECT_EQ(back() + fore(), 2);
    EXPECT_FALSE(shown);

    // It is dark already, so the second loader's routine is done as soon as it starts. The first
    // loader's end changes nothing, because play_holdem is still loading.
    EXPECT_FALSE(loading.StartRoutine(loading.BeginLoad("play_holdem")));
    EXPECT_FALSE(loading.StartRoutine(loading.EndLoad("sceneload_menu")));
    Step(1);
    EXPECT_EQ(back(), 1);
    const RoutineHandle hidden = loading.StartRoutine(loading.EndLoad("play_holdem"));
    // The way out runs in reverse: the fore is gone after 0.4 s while the routine still runs, and
    // only then the back fades.
    Step(0.4f);
    EXPECT_EQ(fore(), 0);
    EXPECT_TRUE(hidden);
    Step(0.5f);
    EXPECT_EQ(back(), 0);
    EXPECT_FALSE(hidden);
    // An invisible overlay that still caught touches would block the game, so nothing may be hit
    // in the middle of the screen.
    EXPECT_EQ(ScriptedFinger::WouldTouch({ 640, 360 }), nullptr);

    const RoutineHandle overtaken = loading.StartRoutine(loading.BeginLoad("play_holdem"));
    // The end comes before the darkening is over. The routine that was begun must still finish,
    // since a caller may be waiting for it.
    loading.StartRoutine(loading.EndLoad("play_holdem"));
    Step(1);
    EXPECT_FALSE(overtaken) << "the change of scenes hangs on it";
    EXPECT_EQ(back(), 0);
}

TEST_F(PopupTest, TheSpinnerCountsRequests)
{
    IngameLoadingUI& loading = *ui->ingameLoadingUI();
    const SceneObject& spinner = *ui->commonLayer()->FindPart("ingameloading");
    SceneObject& asker = ui->Object();
    // Requests are counted even for the same asker: two requests need two finishes, so the first
    // finish leaves the spinner on.
    loading.RequestIngameLoading(&asker);
    loading.RequestIngameLoading(&asker);
    loading.FinishIngameLoading(&asker);
    EXPECT_TRUE(spinner.IsActive());
    loading.FinishIngameLoading(&asker);
    EXPECT_FALSE(spinner.IsActive());

    // Nobody could touch anything any more otherwise.
    SceneObject& gone = SceneObject::Create();
    loading.RequestIngameLoading(&gone);
    Step(0.1f);
    EXPECT_TRUE(spinner.IsActive());
    // The asker goes without having finished its request, so the request has to lapse with it.
    gone.Destroy();
    Step(0.1f);
    EXPECT_FALSE(spinner.IsActive());
}

TEST_F(PopupTest, ScreensAreToldApart)
{
    struct Case {
        int Width, Height;
        float DotsPerInch;
        bool IsTablet, IsHD;
    };
    ScreenManager& screen = *ScreenManager::Instance();
    const Camera& space = *app.FindObject("/holdemgame/game/gameSpaceCamera")->GetComponent<Camera>();
    Vector2 seen;
    screen.AddScreenResizeEventObserver([&](Vector2 size) { seen = size; });
    EXPECT_EQ(seen.X, 1280); // told at once
    // Width by height, 1024 / 768 = 1.33 and 1400 / 1000 = 1.4 make a tablet, 1.6 and 1.78 don't.
    // The two cases of 1280 x 800 differ only in density, so pixels alone can't decide IsHD. A
    // density of 0 counts as HD.
    for (const Case& one : { Case { 1024, 768, 132, true, true }, { 1400, 1000, 326, true, false },
             { 1280, 800, 160, false, true }, { 1280, 800, 320, false, false }, { 1920, 1080, 0, false, true } }) {
        ScreenInfo::SetSize(one.Width, one.Height);
        ScreenInfo::SetDotsPerInch(one.DotsPerInch);
        Step(0.1f);
        EXPECT_EQ(seen.Y, one.Height);
        // Half the height times the aspect is half the width, 1136 / 640 = 1.775. A narrower
        // screen therefore sees more height, not less width.
        EXPECT_FLOAT_EQ(space.HalfHeight() * space.Aspect(), 1136.0f / 640); // the space is as wide on all of them
        EXPECT_EQ(screen.IsTablet(), one.IsTablet) << one.Width << " x " << one.Height;
        EXPECT_EQ(screen.IsHD(), one.IsHD) << one.Width << " x " << one.Height << " at " << one.DotsPerInch;
    }
    ScreenInfo::SetDotsPerInch(0);
    // The last case left the screen at 1920 x 1080, and that becomes the base size. The ratio
    // stays 1024 / 768 and doesn't follow it.
    screen.SetBaseTabletScreenSize();
    EXPECT_EQ(screen.baseTabletScreenSize(), (Vector2 { 1920, 1080 }));
    EXPECT_FLOAT_EQ(screen.baseTabletScreenRatio, 1024.0f / 768);
}

TEST_F(PopupTest, EverySoundThatTheCodePlaysIsThere)
{
    // This relies on the values of SoundId running from 0 to Count without gaps, and on each name
    // being the name of its sound file.
    for (int sound = 0; sound < int(SoundId::Count); ++sound) {
        const std::string name = EnumName(SoundId(sound));
        EXPECT_TRUE(ResourceLoader::Instance()->Load<SoundClip>("base/sound", name)) << name;
    }
}
