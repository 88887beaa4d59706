/*
 * Checks the global clocks, the timers built on real or engine time, and the coroutine manager.
 * StepFrame runs one frame of the given length, while Step covers a span, so the sums of these
 * lengths decide when something is due. Many checks rest on a handle being false once its routine
 * has ended, even when it ended within the starting call.
 */
#include "base/time/Timer.h"

#include "base/time/CoroutineManager.h"
#include "base/time/GlobalTimerManager.h"
#include "base/time/TimerEvent.h"
#include "base/time/TimerOldFactory.h"
#include "engine/core/Clock.h"
#include "tests/GameTest.h"

using TimerType = GlobalTimer::TimerType;

TEST_F(GameTest, GlobalClocksMoveByAThirdOfASecondAtMost)
{
    GlobalTimerManager& clocks = *GlobalTimerManager::Instance();
    app.StepFrame(); // OnStarted
    app.StepFrame(0.1);
    const float before = clocks.GetElapsedTime(TimerType::World);
    Timer timer(TimerType::World);
    timer.Start(0.3f);
    // Taken up, it would move the end to 99 seconds and the timer would not be due below.
    timer.Start(99); // ignored
    app.StepFrame(0.1);
    EXPECT_NEAR(clocks.GetDeltaTime(TimerType::World), 0.1f, 1e-4f);
    EXPECT_FALSE(timer.IsTime());
    app.StepFrame(5);
    // The 5-second frame counts as a third of a second: 0.1 + 0.333 = 0.433, which is past the
    // timer's 0.3.
    EXPECT_NEAR(clocks.GetElapsedTime(TimerType::World) - before, 0.433f, 1e-4f);
    EXPECT_TRUE(timer.IsTime());

    // A pause enters no step, and one clock's does not touch the others.
    GlobalTimer& world = clocks.GetTimer(TimerType::World);
    world.SetPause(true);
    app.StepFrame(0.2);
    EXPECT_EQ(world.GetDeltaTime(), 0);
    EXPECT_NEAR(clocks.GetDeltaTime(TimerType::Object), 0.2f, 1e-4f);
    world.SetPause(false);
    app.StepFrame(0.05);
    // The 0.2 seconds of the pause are not made up for afterwards.
    EXPECT_NEAR(world.GetDeltaTime(), 0.05f, 1e-4f);
    world.timeScale = -1;
    app.StepFrame(0.1);
    // A negative scale stops the clock; it does not run backwards.
    EXPECT_EQ(world.GetDeltaTime(), 0);
    EXPECT_THROW(clocks.GetTimer(TimerType::Max), std::out_of_range);
}

TEST_F(GameTest, TimerOldPausesAndGoesOn)
{
    TimerOld& timer = *TimerOldFactory::CreateTimer(SceneObject::Create(), TimeFuncType::RealTime);
    app.StepFrame();
    app.StepFrame();
    timer.StartTimer(4);
    EXPECT_EQ(timer.GetElapsedTime(), 0);
    app.StepFrame(3);
    timer.PauseTimer();
    app.StepFrame(2);
    timer.ResumeTimer();
    // 3 seconds ran before the pause; the 2 seconds within it do not count.
    EXPECT_NEAR(timer.GetElapsedTime(), 3, 1e-4);
    EXPECT_FALSE(timer.IsOnTime());
    app.StepFrame(1.5);
    // 3 + 1.5 = 4.5 of 4 seconds: the rate is not cut off at 1.
    EXPECT_NEAR(timer.GetElapsedRate(), 4.5 / 4, 1e-4);
    EXPECT_TRUE(timer.IsOnTime());
    timer.StopTimer();
    EXPECT_EQ(timer.GetElapsedTime(), 0);

    // No time function belongs to this value, so no timer is made and the error is logged.
    EXPECT_FALSE(TimerOldFactory::CreateTimer(SceneObject::Create(), TimeFuncType(4)));
    EXPECT_THAT(log.Take(), testing::ElementsAre("[Error] [TimerOld] time fuction have not been assigned yet"));
}

TEST_F(GameTest, WaitForFinishEndsByConditionOrTime)
{
    struct Waiter : Component { };
    Waiter& waiter = SceneObject::Create().AddComponent<Waiter>();
    const auto wait = [&](std::function<bool()> checker, TimeFuncType type, float timeout) {
        return waiter.StartRoutine(TimerOld::WaitForFinish(std::move(checker), type, timeout));
    };
    const auto never = [] { return false; };
    // The condition is asked within the starting call, so a true one ends the wait at once.
    EXPECT_FALSE(wait([] { return true; }, TimeFuncType::RealTime, 0));
    // Real time adds nothing in the first step, a frame's time base the whole frame.
    EXPECT_TRUE(wait(never, TimeFuncType::RealTime, 0));
    EXPECT_FALSE(wait(never, TimeFuncType::EngineTime, 0));

    int asked = 0;
    // Asked once at the start and once in each of the next two frames, it ends at the third
    // question. The count must stay at 3 afterwards.
    const RoutineHandle condition = wait([&] { return ++asked == 3; }, TimeFuncType::RealTime, TimerOld::Infinity);
    const RoutineHandle timeout = wait(never, TimeFuncType::RealTime, 5);
    // Without a condition the wait is a plain delay.
    const RoutineHandle delay = wait({}, TimeFuncType::RealTime, 5);
    app.StepFrame(1);
    EXPECT_TRUE(condition);
    app.StepFrame(600); // counts as a second: what came meanwhile is yet to be read
    EXPECT_FALSE(condition);
    // 1 second, 1 for the long frame and 2.9 make 4.9 of 5; the next 0.2 goes past it.
    Step(2.9f);
    EXPECT_TRUE(timeout);
    EXPECT_TRUE(delay);
    Step(0.2f);
    EXPECT_FALSE(timeout);
    EXPECT_FALSE(delay);
    app.StepFrame();
    EXPECT_EQ(asked, 3);

    // With neither a condition nor a time limit it would wait forever, so it warns and ends at
    // once.
    EXPECT_FALSE(wait({}, TimeFuncType::RealTime, TimerOld::Infinity));
    EXPECT_THAT(log.Take(),
        testing::ElementsAre("[Warning] [] Func<bool> finishChecker is null and timeout < 0. check out them."));
}

TEST_F(GameTest, TimerEventCallsOnceOrAgainAndAgain)
{
    for (const bool loops : { false, true }) {
        TimerEvent& timer = SceneObject::Create().AddComponent<TimerEvent>();
        int calls = 0;
        timer.mTime = 1;
        timer.mLoop = loops;
        timer.onFinished.Add([&] { ++calls; });
        Clock::SetTimeScale(0); // it ignores it
        Step(3.5f);
        // The scale is global and has to be put back for what follows.
        Clock::SetTimeScale(1);
        EXPECT_EQ(calls, loops ? 3 : 1);
        // Starts the count anew and lets a finished timer run again. For the looping one the half
        // second left from 3.5 is dropped, so 1.5 more seconds bring one call; kept, it would
        // reach 5.0 and bring two.
        timer.ResetTime();
        Step(1.5f);
        EXPECT_EQ(calls, loops ? 4 : 2);
        // The callback refers to this pass's `calls`, so the timer must not tick on into the next
        // pass.
        timer.Object().Destroy();
    }
}

// Takes its first step inside the starting call and one more in each frame. With `last` 1 it ends
// without waiting. The counter has to outlive the routine.
static Routine Count(int* steps, int last)
{
    for (*steps = 1; *steps < last; ++*steps)
        co_await NextFrame();
}

TEST_F(GameTest, CoroutineManagerRunsPausesStopsAndFinishes)
{
    CoroutineManager& manager = *CoroutineManager::Instance();
    app.StepFrame();
    int steps = 0, ends = 0;
    const auto end = [&] { ++ends; };

    EXPECT_FALSE(manager.start({}, end));
    EXPECT_FALSE(manager.start(Count(&steps, 1), end));
    // Neither start gives a job, but the routine that finished at once has called back; the empty
    // one has not.
    EXPECT_EQ(std::exchange(ends, 0), 1);

    const auto job = manager.start(Count(&steps, 3), end);
    EXPECT_EQ(steps, 1);
    app.StepFrame();
    EXPECT_EQ(steps, 2);
    manager.pause(job, true);
    app.StepFrame();
    EXPECT_EQ(steps, 2);
    manager.pause(job, false);
    app.StepFrame();
    EXPECT_EQ(steps, 3);
    EXPECT_EQ(std::exchange(ends, 0), 1);
    EXPECT_FALSE(job->KeepWaiting());

    const auto stopped = manager.start(Count(&steps, 3), end);
    manager.stop(stopped);
    Step(1);
    // A stopped job does not call back, unlike a finished one.
    EXPECT_EQ(ends, 0);
    EXPECT_TRUE(stopped->KeepWaiting()); // whoever waits for it never goes on

    const auto hurried = manager.start(Count(&steps, 9), end);
    // Runs the remaining steps within this call, without a frame between them, and then calls back
    // once.
    manager.forceFinish(hurried);
    EXPECT_EQ(steps, 9);
    EXPECT_EQ(ends, 1);
    Step(1);
    EXPECT_EQ(ends, 1);
}

TEST_F(GameTest, ARoutineWhoseConditionFailsEndsWithOneReport)
{
    struct Broken : CustomWait {
        bool IsBroken = false;
        bool KeepWaiting() override { return IsBroken ? throw std::runtime_error("broken") : true; }
    };
    const auto wait = std::make_shared<Broken>();
    // The condition is a parameter because the coroutine's frame keeps it; a capture would live
    // only as long as the lambda.
    const auto waiting = [](std::shared_ptr<Broken> condition) -> Routine { co_await condition; };
    int ends = 0;
    const auto job = CoroutineManager::Instance()->start(waiting(wait), [&] { ++ends; });
    // Broken after the start, so the exception comes from a later check in a frame and not from
    // the call to start.
    wait->IsBroken = true;
    Step(1);
    EXPECT_FALSE(job->KeepWaiting());
    // The failure ends the job like a normal finish: the callback runs and whoever waits for it
    // goes on.
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(TakeExceptions().size(), 1u);
}
