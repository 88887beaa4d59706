/*
 * Drives coroutine routines through an App frame by frame and compares the text they leave behind
 * with the expected order. Speaker's routines append words to one static string, and the fixture's
 * Said() hands that string over and empties it, so an expectation covers just what was said since
 * the last look. A typical test starts a routine, checks what ran within the call itself, steps a
 * frame and checks again. Where silence alone would prove little, the handle's truth value or the
 * count of living routines tells whether a routine has ended.
 */
#include "engine/core/Routine.h"

#include <stdexcept>

#include "CoreTest.h"

namespace {
struct Speaker : Component {
    static std::string Said;
    std::string Name;

    // The word is said with 1 before the waits and with 2 after them. With 0 frames the loop never
    // suspends, so both come in one go; with 2 the second comes two frames later.
    Routine Say(std::string word, int frames)
    {
        Said += word + "1 ";
        for (int i = 0; i < frames; ++i)
            co_await NextFrame();
        Said += word + "2 ";
    }
    // The first inner routine never waits and the second waits one frame, so this covers both ways
    // of coming back from a nested routine.
    Routine SayInline(std::string word)
    {
        co_await Say(word + "a", 0);
        co_await Say(word + "b", 1);
        Said += word + "! ";
    }
    Routine Fail()
    {
        co_await NextFrame();
        throw std::runtime_error("oh");
    }
    Routine Catch()
    {
        try {
            co_await Fail();
        } catch (const std::runtime_error& error) {
            Said += error.what();
        }
    }
    // Handle and word are taken by value, because the coroutine goes on after the call's own
    // arguments are gone.
    Routine WaitFor(RoutineHandle other, std::string word)
    {
        co_await other;
        Said += word + " ";
    }
    // Stopping takes effect at the next co_await, not in the middle of running code: "still " is
    // said, and neither the nested Say nor the last line is reached.
    Routine StopItself()
    {
        StopAllRoutines();
        Said += "still ";
        co_await Say("never", 0);
        Said += "never ";
    }
    Routine AtEnd(std::string word)
    {
        co_await EndOfFrame();
        Said += word + "1 ";
        co_await EndOfFrame();
        Said += word + "2 ";
    }
    Routine AfterSeconds(float seconds)
    {
        co_await Seconds { seconds };
        Said += "now ";
    }
};
std::string Speaker::Said;

struct RoutineTest : CoreTest {
    // The base class is constructed before this member, so CoreTest's set-up is done when the
    // object is created.
    Speaker& speaker = SceneObject::Create("speaker").AddComponent<Speaker>();
    RoutineTest() { Speaker::Said.clear(); }
    std::string Said() { return std::exchange(Speaker::Said, {}); }
};
} // namespace

TEST_F(RoutineTest, RunsAtOnceUpToItsFirstRealWait)
{
    const RoutineHandle handle = speaker.StartRoutine(speaker.SayInline("x"));
    // Say("xa", 0) runs through, then Say("xb", 1) stops after its first word.
    EXPECT_EQ(Said(), "xa1 xa2 xb1 ");
    EXPECT_TRUE(handle);
    app.StepFrame();
    EXPECT_EQ(Said(), "xb2 x! ");
    EXPECT_FALSE(handle);
    // A routine that ends without waiting is already over when StartRoutine returns, so its handle
    // is false from the start.
    EXPECT_FALSE(speaker.StartRoutine(speaker.Say("y", 0)));
}

TEST_F(RoutineTest, WhoWaitsForAnotherGoesOnInTheSameFrame)
{
    const RoutineHandle first = speaker.StartRoutine(speaker.Say("a", 2));
    speaker.StartRoutine(speaker.WaitFor(first, "b"));
    speaker.StartRoutine(speaker.WaitFor(first, "c"));
    // The first routine needs two frames, so this one adds nothing to the "a1 " said at the start.
    app.StepFrame();
    EXPECT_EQ(Said(), "a1 ");
    app.StepFrame();
    // Both waiters go on in the frame that ends the first routine, in the order in which they
    // began to wait.
    EXPECT_EQ(Said(), "a2 b c ");
    // Waiting for a routine that has already ended doesn't suspend: the word is there before
    // another frame is stepped.
    speaker.StartRoutine(speaker.WaitFor(first, "ended"));
    EXPECT_EQ(Said(), "ended ");
}

TEST_F(RoutineTest, StoppedMeansSilent)
{
    const RoutineHandle first = speaker.StartRoutine(speaker.Say("a", 1));
    speaker.StartRoutine(speaker.WaitFor(first, "never"));
    speaker.StopRoutine(first);
    for (int i = 0; i < 3; ++i)
        app.StepFrame();
    EXPECT_EQ(Said(), "a1 ");
    // The one still living is the waiter. Stopping the first routine doesn't count as its end, so
    // whoever awaits it stays suspended.
    EXPECT_EQ(app.CountLiving().Routines, 1);

    // StopAllRoutines also takes the waiter left over from above, which brings the count from 1 to
    // 0.
    speaker.StartRoutine(speaker.StopItself());
    EXPECT_EQ(Said(), "still ");
    EXPECT_EQ(app.CountLiving().Routines, 0);
}

TEST_F(RoutineTest, EndsWhenItsObjectIsHiddenNotWhenItsComponentIsDisabled)
{
    speaker.SetEnabled(false);
    speaker.StartRoutine(speaker.Say("a", 1));
    app.StepFrame();
    EXPECT_EQ(Said(), "a1 a2 ");
    speaker.StartRoutine(speaker.Say("b", 1));
    // Hiding ends the routine for good; showing the object again before the next frame doesn't
    // bring it back, so "b2 " is missing.
    speaker.Object().SetActive(false);
    speaker.Object().SetActive(true);
    app.StepFrame();
    EXPECT_EQ(Said(), "b1 ");
    speaker.Object().SetActive(false);
    // On a hidden object the body doesn't even run up to its first wait, or "c1 " would have been
    // said.
    EXPECT_FALSE(speaker.StartRoutine(speaker.Say("c", 1)));
    EXPECT_EQ(Said(), "");
}

// The condition lies in the frame of the routine that it ends.
TEST_F(RoutineTest, AConditionMayStopItsRoutineOrFail)
{
    struct Condition : CustomWait {
        std::function<bool()> Keeps;
        std::string Word = "alive";
        ~Condition() override { Speaker::Said += "gone "; }
        bool KeepWaiting() override
        {
            // Keeps() may stop the routine whose frame holds this object, and Word is read
            // afterwards. The frame must therefore outlive this call; "alive " before "gone "
            // shows that it does.
            const bool keeps = Keeps();
            Speaker::Said += Word + " ";
            return keeps;
        }
    };
    struct Waiter : Component {
        Routine Wait(std::function<bool()> keeps)
        {
            Condition condition;
            condition.Keeps = std::move(keeps);
            co_await condition;
            Speaker::Said += "never ";
        }
        Routine Catch(std::function<bool()> keeps)
        {
            try {
                co_await Wait(std::move(keeps));
            } catch (const std::runtime_error& error) {
                Speaker::Said += error.what();
            }
        }
    };
    auto& waiter = SceneObject::Create().AddComponent<Waiter>();
    // Makes a condition that holds in the frame in which it was made and calls end() from the next
    // one on. The first check happens while the routine is being started, and end() must not run
    // then.
    const auto later = [this](auto end) {
        return [this, end, begin = app.FrameNumber()] { return app.FrameNumber() == begin || end(); };
    };
    // Once the routine is stopped, the condition's answer no longer matters: whether it says go on
    // waiting or not, "never " isn't said.
    for (const bool keeps : { true, false }) {
        waiter.StartRoutine(waiter.Wait(later([&waiter, keeps] {
            waiter.StopAllRoutines();
            return keeps;
        })));
        EXPECT_EQ(Said(), "alive ");
        app.StepFrame();
        EXPECT_EQ(Said(), "alive gone ");
    }
    waiter.StartRoutine(waiter.Catch(later([]() -> bool { throw std::runtime_error("oh"); })));
    app.StepFrame();
    // The second check throws before it can add its word, so "alive " stands here once. Leaving
    // Wait destroys the condition, "gone ", before Catch receives the exception, "oh".
    EXPECT_EQ(Said(), "alive gone oh");
    EXPECT_EQ(app.CountLiving().Routines, 0);
}

TEST_F(RoutineTest, HandsExceptionsToItsCallerOrTheLog)
{
    std::vector<std::string> log;
    const int listener = EngineLog::AddListener([&](const std::string& message, const std::string&, LogKind kind) {
        if (kind == LogKind::Exception)
            log.push_back(message);
    });
    // This exception is caught by the awaiting routine and must not reach the log; the one from
    // the routine started directly below has no caller and must.
    speaker.StartRoutine(speaker.Catch());
    const RoutineHandle failing = speaker.StartRoutine(speaker.Fail());
    speaker.StartRoutine(speaker.WaitFor(failing, " on"));
    app.StepFrame();
    // The listener refers to the local log, so it is removed before the checks, where a failing
    // ASSERT would leave the function early.
    EngineLog::RemoveListener(listener);
    // "oh" is from Catch and " on " from the waiter, which goes on although the routine it awaited
    // failed.
    EXPECT_EQ(Said(), "oh on ");
    ASSERT_EQ(log.size(), 1u);
    EXPECT_NE(log[0].find("oh"), std::string::npos);
}

TEST_F(RoutineTest, GivesItsValueToWhoeverAwaitsIt)
{
    struct Cook : Component {
        RoutineOf<std::string> Make(std::string dish)
        {
            // Waiting before the throw makes the exception arrive in a caller that was itself
            // suspended.
            co_await NextFrame();
            if (dish.empty())
                throw std::runtime_error("no dish");
            co_return "hot " + dish;
        }
        Routine Serve()
        {
            // Each co_await suspends the whole expression, so the two dishes take one frame each,
            // and Served stays empty until both are there.
            Served = co_await Make("soup") + " and " + co_await Make("pie");
            try {
                co_await Make("");
            } catch (const std::runtime_error& error) {
                Served += std::string(", ") + error.what();
            }
        }
        std::string Served;
    };
    Cook& cook = SceneObject::Create().AddComponent<Cook>();
    cook.StartRoutine(cook.Serve());
    EXPECT_EQ(cook.Served, "");
    // Three calls of Make, one after the other, wait one frame each; the failing one takes its
    // frame too.
    for (int frame = 0; frame < 3; ++frame)
        app.StepFrame();
    EXPECT_EQ(cook.Served, "hot soup and hot pie, no dish");
}

TEST_F(RoutineTest, EndOfFrameWaitsComeOnceAFrame)
{
    speaker.StartRoutine(speaker.AtEnd("e"));
    app.StepFrame();
    EXPECT_EQ(Said(), "e1 ");
    // The second wait begins at the end of a frame and must last until the end of the next,
    // instead of being answered at once.
    app.StepFrame();
    EXPECT_EQ(Said(), "e2 ");
}

TEST_F(RoutineTest, SecondsAreGameTimeAndAtLeastAFrame)
{
    speaker.StartRoutine(speaker.AfterSeconds(0));
    EXPECT_EQ(Said(), "");
    app.StepFrame();
    EXPECT_EQ(Said(), "now ");
    // With the scale at 0 game time stands still, so no number of frames ends the wait; it goes on
    // when the scale is 1 again.
    Clock::SetTimeScale(0);
    speaker.StartRoutine(speaker.AfterSeconds(0.1f));
    for (int i = 0; i < 10; ++i)
        app.StepFrame();
    EXPECT_EQ(Said(), "");
    Clock::SetTimeScale(1);
    for (int i = 0; i < 5; ++i)
        app.StepFrame();
    EXPECT_EQ(Said(), "now ");
}

TEST_F(RoutineTest, AdvancedByHandAndDrivenToItsEnd)
{
    SteppedRoutine job(speaker.Say("a", 2));
    EXPECT_TRUE(job.Advance());
    EXPECT_TRUE(job.Advance()); // its wait lasts
    app.StepFrame();
    // Now the first of the two waits is over, and the routine stops at the second, still without a
    // new word.
    EXPECT_TRUE(job.Advance());
    EXPECT_EQ(Said(), "a1 ");
    // Gets past the remaining frame wait without the test stepping a frame. A wait for seconds
    // can't be passed like this and throws, as the last line shows.
    job.RunToEnd();
    EXPECT_EQ(Said(), "a2 ");
    EXPECT_FALSE(job.Advance());
    EXPECT_THROW(Routine::RunToEnd(speaker.AfterSeconds(5)), std::runtime_error);
}

TEST_F(RoutineTest, EndsWithTheObjectWhoseMethodItRuns)
{
    Speaker& other = SceneObject::Create("other").AddComponent<Speaker>();
    // The routine is started on one component but its body belongs to another. Going on after that
    // other is destroyed would use a dead object, so its end must end the routine as well.
    const RoutineHandle run = speaker.StartRoutine(other.Say("a", 4));
    app.StepFrame();
    EngineLog::SetConsole(false);
    other.Object().Destroy();
    for (int frame = 0; frame < 5; ++frame)
        app.StepFrame();
    EngineLog::SetConsole(true);
    EXPECT_FALSE(run);
    EXPECT_EQ(Said(), "a1 ");
}

TEST_F(RoutineTest, AMillionInlineEndsInOneStep)
{
    struct Deep : Component {
        int Count = 0;
        Routine Once()
        {
            ++Count;
            co_return;
        }
        Routine Many()
        {
            // If every finished inner routine resumed this one through a nested call, the stack
            // would grow with each round and overflow long before the last.
            for (int i = 0; i < 1'000'000; ++i)
                co_await Once();
        }
    };
    Deep& deep = speaker.Object().AddComponent<Deep>();
    deep.StartRoutine(deep.Many());
    EXPECT_EQ(deep.Count, 1'000'000);
}
