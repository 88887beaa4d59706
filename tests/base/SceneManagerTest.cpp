/*
 * Checks the order in which SceneManager runs the hooks of the old and new scene, and that
 * requests queue and failures do not block it. The two test scenes and the manager's event
 * listeners write into one shared list, which shows how hooks and events interleave. `Change`
 * requests a scene, steps the app until the callback has run and hands the list over, leaving it
 * empty for the next change.
 */
#include "base/scene/SceneManager.h"

#include "base/scene/IScene.h"
#include "base/scene/SceneFactory.h"
#include "tests/GameTest.h"

namespace {
using testing::ElementsAre;
using testing::IsEmpty;

// Global because the scenes are not made by the tests and cannot be handed a list. It outlives a
// test, so the fixture clears it.
std::vector<std::string> s_steps;

// The letter makes two distinct component types from one body, each with its own `Failing`.
template <char Name> struct TestScene : IScene {
    Routine Say(std::string what)
    {
        // Written before the wait, so a hook that fails has still left its step. The exception
        // comes a frame later, out of the resumed routine.
        s_steps.push_back(std::string(1, Name) + "." + what);
        co_await NextFrame();
        if (Failing == what)
            throw std::runtime_error("broken scene");
    }
    Routine OnInit() override { return Say("init"); }
    Routine OnLoad(SceneType, SceneType) override { return Say("load"); }
    Routine OnUnload(SceneType, SceneType) override { return Say("unload"); }
    // The state is read when the hook is called: a scene has to be enabled before OnBegin.
    Routine OnBegin(SceneType, SceneType) override { return Say(IsEnabled() ? "begin" : "begin disabled"); }
    Routine OnEnd(SceneType, SceneType) override { return Say("end"); }
    Routine OnCompleteChange(SceneType, SceneType) override { return Say("complete"); }
    Routine OnRefresh() override { return Say("refresh"); }
    static inline std::string Failing;
};
using A = TestScene<'a'>;
using B = TestScene<'b'>;

class SceneManagerTest : public GameTest {
protected:
    SceneManager& manager = *SceneManager::Instance();

    SceneManagerTest()
    {
        s_steps.clear();
        SceneFactory::Register<A>(SceneType::Init);
        SceneFactory::Register<B>(SceneType::MainMenu);
        manager.onBeginScene.Add([](SceneType now, SceneType before) {
            s_steps.push_back("began " + std::to_string(int(now)) + " after " + std::to_string(int(before)));
        });
        manager.onEndScene.Add([](SceneType, SceneType) { s_steps.push_back("ended"); });
    }
    std::vector<std::string> Change(SceneType type)
    {
        bool done = false;
        manager.ChangeScene(type, [&] { done = true; });
        EXPECT_TRUE(app.StepUntil([&] { return done; }));
        return std::exchange(s_steps, {});
    }
};

TEST_F(SceneManagerTest, ChangesInOrder)
{
    EXPECT_THAT(Change(SceneType::Init), ElementsAre("a.init", "a.load", "a.begin", "began 0 after -1", "a.complete"));
    EXPECT_THAT(log.Take(),
        ElementsAre("[Info] [Scene] Scene change requested. currScene: None, desireScene: Init",
            "[Info] [Scene] Scene changed. currScene: Init, prevScene: None"));
    // The new scene is set up before the old one ends, and the old one is unloaded after the new
    // one has begun.
    EXPECT_THAT(Change(SceneType::MainMenu),
        ElementsAre("b.init", "a.end", "ended", "b.load", "b.begin", "began 3 after 0", "a.unload", "b.complete"));
    // The old scene stays as a disabled component, which is why going back to it needs no OnInit.
    EXPECT_FALSE(manager.Object().GetComponent<A>()->IsEnabled());
    // A change to the current scene just refreshes it.
    EXPECT_THAT(Change(SceneType::MainMenu), ElementsAre("b.refresh"));
    EXPECT_EQ(Change(SceneType::Init)[0], "b.end"); // no second set-up
}

TEST_F(SceneManagerTest, RequestsWaitForTheirTurn)
{
    // The second one starts in the frame in which the first one's callback runs.
    manager.ChangeScene(SceneType::Init, [&] {
        EXPECT_EQ(s_steps.back(), "a.complete");
        // Requested from within a callback, this one queues behind the MainMenu request made
        // below.
        manager.ChangeScene(SceneType::Init);
        s_steps.push_back("frame " + std::to_string(app.FrameNumber()));
    });
    manager.ChangeScene(SceneType::MainMenu, [] { s_steps.clear(); });
    ASSERT_TRUE(app.StepUntil([&] { return !s_steps.empty() && s_steps.back() == "b.init"; }));
    // The step before "b.init" is the note of the callback's frame; equal numbers mean that no
    // frame was lost between the two changes.
    EXPECT_EQ(s_steps[s_steps.size() - 2], "frame " + std::to_string(app.FrameNumber()));
    // The current scene has switched already, although the new one is still in its OnInit.
    EXPECT_EQ(manager.CurrScene(), SceneType::MainMenu);
    ASSERT_TRUE(app.StepUntil([&] { return manager.CurrScene() == SceneType::Init; }));
}

TEST_F(SceneManagerTest, UnknownSceneChangesNothing)
{
    Change(SceneType::Init);
    for (const SceneType type : { SceneType::Lobby, SceneType::None }) {
        // The callback runs even for a refused change, or `Change` would not see its end.
        EXPECT_THAT(Change(type), IsEmpty());
        EXPECT_THAT(TakeExceptions(),
            ElementsAre(testing::HasSubstr("[Scene] Invalid scene type. _scenes[desireScene] is null: ")));
    }
    EXPECT_EQ(manager.CurrScene(), SceneType::Init);
}

TEST_F(SceneManagerTest, FailingHookCountsAsEnded)
{
    // "init" has to come first, as OnInit runs on the first visit alone.
    for (const char* hook : { "init", "load", "begin", "complete" }) {
        A::Failing = hook;
        EXPECT_EQ(Change(SceneType::Init).back(), "a.complete") << hook;
        EXPECT_EQ(Change(SceneType::MainMenu).back(), "b.complete") << hook;
        // One report covers both changes: the failing hook is skipped over and the rest of the
        // sequence goes on.
        EXPECT_EQ(TakeExceptions().size(), 1u) << hook;
    }
    // The static member would otherwise break scene A in tests that run later in this process.
    A::Failing.clear();
}
} // namespace
