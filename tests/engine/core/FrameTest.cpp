/*
 * Pins down what one step of the app does and in what order, using a component that writes its
 * hooks into a shared log. The tests step the app by hand and compare the log text through
 * creation, frames, routines, destruction, pausing and quitting. Destruction is deferred: Destroy
 * hides a thing from lookups at once, but it is freed during the next step. Take empties the log,
 * and is often called just to discard what the setup wrote.
 */
#include "CoreTest.h"

namespace {
struct Witness : Component {
    // Static, so it outlives the App and is shared by every Witness; the fixture clears it because
    // the teardown of an earlier test may have written into it.
    static std::string Log;
    std::string Name = "w";

    void Tell(const char* what) { Log += Name + what + " "; }
    void OnCreated() override { Tell(".created"); }
    void OnEnabled() override { Tell(".enabled"); }
    void OnDisabled() override { Tell(".disabled"); }
    void OnStarted() override { Tell(".started"); }
    void OnFrame() override { Tell(".frame"); }
    void OnDestroyed() override { Tell(".destroyed"); }
    void OnAppFocus(bool focused) override { Tell(focused ? ".focus" : ".blur"); }
    void OnAppPause(bool paused) override { Tell(paused ? ".pause" : ".back"); }
    void OnAppQuit() override { Tell(".quit"); }
    Routine Run()
    {
        co_await NextFrame();
        Tell(".routine");
        co_await EndOfFrame();
        Tell(".end");
    }
};
std::string Witness::Log;

struct FrameTest : CoreTest {
    FrameTest() { Witness::Log.clear(); }
    static std::string Take() { return std::exchange(Witness::Log, {}); }
    SceneObject& object = SceneObject::Create("object");
};
} // namespace

TEST_F(FrameTest, HasItsStepsInOrder)
{
    auto& witness = object.AddComponent<Witness>();
    EXPECT_EQ(Take(), "w.created w.enabled ");
    witness.StartRoutine(witness.Run());
    // A call posted from within a posted call waits for the next frame, which is why late shows up
    // in the second step.
    App::PostToMain([&] {
        witness.Tell(".posted");
        App::PostToMain([&] { witness.Tell(".late"); });
    });
    app.OnInput.Add([&] { witness.Tell(".input"); });
    app.OnAnimate.Add([&] { witness.Tell(".animate"); });
    app.OnLayout.Add([&] { witness.Tell(".layout"); });
    app.OnDraw.Add([&] { witness.Tell(".draw"); });
    SceneObject::Create("leaf", &object).AddComponent<Witness>().Name = "leaf";
    Take();
    // Destroyed before the step, the leaf still gets its start and its frame; its end comes after
    // the routines and before layout.
    object.FindPart("leaf")->Destroy();
    app.StepFrame();
    EXPECT_EQ(Take(),
        "w.posted w.input w.started leaf.started w.animate w.frame leaf.frame w.routine leaf.disabled leaf.destroyed "
        "w.layout w.draw w.end ");
    app.StepFrame();
    EXPECT_EQ(Take(), "w.late w.input w.animate w.frame w.layout w.draw ");
}

TEST_F(FrameTest, WhatIsDestroyedLivesOnUntilItsEndButIsNotFound)
{
    const Ref<Witness> witness = &object.AddComponent<Witness>();
    const Ref<SceneObject> leaf = &SceneObject::Create("leaf", &object);
    object.Destroy();
    EXPECT_TRUE(witness);
    EXPECT_TRUE(object.IsActiveInScene());
    EXPECT_EQ(object.Children().size(), 1u);
    EXPECT_EQ(app.FindObject("/object"), nullptr);
    EXPECT_EQ(app.FindComponent<Witness>(), nullptr);
    // Leaving the dying parent does not save the leaf, as its empty reference shows after the
    // step.
    leaf->SetParent(nullptr); // no way out
    app.StepFrame();
    EXPECT_FALSE(witness);
    EXPECT_FALSE(leaf);
    // An empty reference throws when it is used, yet it can still be compared.
    EXPECT_THROW(witness->Tell(""), std::exception);
    EXPECT_EQ(witness, witness);
    EXPECT_EQ(app.CountLiving(), App::Counts());
}

TEST_F(FrameTest, ASecondComponentInTheSameFrameDoesNotMeetTheDyingOne)
{
    Witness& old = object.AddComponent<Witness>();
    old.Destroy();
    EXPECT_EQ(object.GetComponent<Witness>(), nullptr);
    Witness& young = object.AddComponent<Witness>();
    EXPECT_EQ(object.GetComponent<Witness>(), &young);
    // The dying component is counted until the step frees it, though lookups pass over it.
    EXPECT_EQ(object.Components().size(), 2u);
    app.StepFrame();
    EXPECT_EQ(object.Components().size(), 1u);
}

TEST_F(FrameTest, HiddenObjectsAreCreatedWhenTheyAreFirstShown)
{
    object.SetActive(false);
    object.AddComponent<Witness>();
    app.StepFrame();
    EXPECT_EQ(Take(), "");
    EXPECT_EQ(object.GetComponentsBelow<Witness>(true).size(), 1u);
    object.SetActive(true);
    object.SetActive(true);
    EXPECT_EQ(Take(), "w.created w.enabled ");
    object.SetActive(false);
    object.SetActive(true);
    EXPECT_EQ(Take(), "w.disabled w.enabled ");
}

TEST_F(FrameTest, TellsOfPausesInPairsAndRunsNoFrameBetweenThem)
{
    // A disabled component still hears of focus and pauses.
    object.AddComponent<Witness>().SetEnabled(false);
    app.StepFrame();
    Take();
    app.SetPaused(false);
    app.SetFocus(false);
    app.SetPaused(true);
    app.SetPaused(true);
    const uint32_t frame = app.FrameNumber();
    // No frame runs while paused, but the 60 are carried over into the next unscaled delta; the
    // game's own delta stays below half a second.
    app.StepFrame(60);
    EXPECT_EQ(app.FrameNumber(), frame);
    app.SetPaused(false);
    app.SetFocus(true);
    EXPECT_EQ(Take(), "w.blur w.pause w.back w.focus ");
    app.StepFrame();
    EXPECT_GT(Clock::UnscaledDelta(), 60);
    EXPECT_LT(Clock::GameDelta(), 0.5f);
}

TEST_F(FrameTest, TimeStandsStillWhileAWindowHoldsUpTheLoop)
{
    using Watch = std::chrono::steady_clock;
    // Taken before the app's own reading, so its span encloses the other; of the 50 milliseconds
    // slept, at least 45 must be missing from the app's clock.
    const auto start = Watch::now();
    const double before = Clock::RealTime();
    {
        const App::Standstill still;
        const double held = Clock::RealTime();
        {
            // The inner one ends before the sleep and must not set the clock going again.
            const App::Standstill inner;
        }
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        EXPECT_EQ(Clock::RealTime(), held);
    }
    const double passed = Clock::RealTime() - before;
    EXPECT_GE(passed, 0);
    EXPECT_LT(passed, std::chrono::duration<double>(Watch::now() - start).count() - 0.045);
}

TEST_F(FrameTest, AnAppInTheBackgroundCanBeEnded)
{
    object.AddComponent<Witness>();
    app.StepFrame();
    app.SetPaused(true);
    Take();
    app.Quit();
    app.RunFrame();
    EXPECT_EQ(Take(), "w.quit w.disabled w.destroyed ");
    EXPECT_TRUE(app.HasQuit());
}

TEST_F(FrameTest, QuitSavesBeforeEverythingIsDestroyed)
{
    object.AddComponent<Witness>();
    app.StepFrame();
    // Asked for early in the frame, the quit waits until the frame's hooks have run.
    App::PostToMain([this] { app.Quit(); });
    Take();
    app.StepFrame();
    EXPECT_EQ(Take(), "w.frame w.quit w.disabled w.destroyed ");
    EXPECT_TRUE(app.HasQuit());
    app.StepFrame();
    EXPECT_EQ(Take(), "");
}

TEST_F(FrameTest, DestructorsMayDestroyWhatGoesWithThem)
{
    struct Owner : Component {
        ~Owner() override
        {
            // The object must still be usable from a component's destructor: its parts are found
            // there, while the component itself no longer is.
            EXPECT_EQ(Object().GetComponent<Owner>(), nullptr);
            Object().GetComponent<Witness>()->Destroy();
            Object().FindPart("leaf")->Destroy();
            Object().FindPart("other")->SetParent(nullptr);
        }
    };
    object.AddComponent<Owner>();
    object.AddComponent<Witness>();
    SceneObject::Create("leaf", &object);
    SceneObject::Create("other", &object);
    object.Destroy();
    app.StepFrame();
    app.StepFrame();
    EXPECT_EQ(app.CountLiving(), App::Counts());
}

TEST_F(FrameTest, AFailureEndsOneStepOnly)
{
    struct Failing : Component {
        // Throws in each frame, yet the Witness beside it must still get its own turn.
        void OnFrame() override { throw std::runtime_error("planned"); }
    };
    EngineLog::SetConsole(false);
    object.AddComponent<Failing>();
    object.AddComponent<Witness>();
    app.StepFrame();
    Take();
    app.StepFrame();
    EXPECT_EQ(Take(), "w.frame ");
    EngineLog::SetConsole(true);
}
