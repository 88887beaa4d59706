/*
 * Checks when a handler calls back, depending on the days since the first start and on the number
 * of uses. Progress lives in a database behind a shared store, so creating the handler again with
 * the same id acts like the next start of the app and goes on from what was stored. CheckUp
 * records progress, and TryToHandle calls back if the conditions hold.
 */
#include "data/experience/AppExperienceConditionProcGameDB.h"
#include "data/experience/AppExperienceHandleManager.h"
#include "engine/time/WallClock.h"
#include "tests/GameTest.h"

using testing::Contains;
using testing::HasSubstr;
using Type = AppExperienceConditionType;

namespace {
class AppExperienceTest : public GameTest {
protected:
    AppExperienceTest()
    {
        database.Create(":memory:");
        store = std::make_shared<AppExperienceConditionProcGameDB>(database);
    }
    AppExperienceHandler& Create(std::optional<int> days, std::optional<int> uses)
    {
        // The id is the same each time, so a later call in one test goes on with the progress
        // stored before.
        AppExperienceHandler& handler = manager.CreateHandler(1, store, [this] { ++calls; });
        if (days)
            EXPECT_TRUE(handler.AddCondition(Type::kDays, *days));
        if (uses)
            EXPECT_TRUE(handler.AddCondition(Type::kUse, *uses));
        return handler;
    }
    void SetDay(int day) { WallClock::Set(UtcDateTime(2024, 3, day, 12)); }

    kuvbase::GameDB database;
    std::shared_ptr<AppExperienceConditionProcGameDB> store;
    AppExperienceHandleManager& manager = *AppExperienceHandleManager::Instance();
    int calls = 0;
};

TEST_F(AppExperienceTest, CallsBackAfterSomeDays)
{
    // Day 1 becomes the first day. On day 3 two days have passed, too few for a goal of 3; on day
    // 4 it is reached. The last entry raises the goal to 5 and is still called back, because the
    // goal was reached before.
    for (const auto& [day, goal, expected] :
        { std::tuple(1, 3, 0), std::tuple(3, 3, 0), std::tuple(4, 3, 1), std::tuple(4, 5, 2) }) {
        SetDay(day);
        Create(goal, {}); // as at each start; the first day stays, and a goal that was reached
        manager.TryToHandle();
        EXPECT_EQ(calls, expected) << day;
    }
}

TEST_F(AppExperienceTest, CallsBackAfterSomeUses)
{
    Create({}, 3);
    manager.CheckUp(1, Type::kUse);
    manager.CheckUp(1, Type::kUse);
    manager.TryToHandle(1);
    EXPECT_EQ(calls, 0);
    // The handler already has a condition on uses, so another is turned down. The two uses counted
    // so far survive the new handler, and the next one completes the three.
    EXPECT_FALSE(Create({}, 3).AddCondition(Type::kUse, 1));
    manager.CheckUp(1, Type::kUse);
    manager.TryToHandle(1);
    manager.TryToHandle(1);
    // A goal that has been reached calls back at each attempt, not just once.
    EXPECT_EQ(calls, 2);
}

TEST_F(AppExperienceTest, EveryConditionHasToHold)
{
    SetDay(1);
    Create(1, 1);
    manager.CheckUp(1, Type::kUse);
    manager.TryToHandle();
    // The one use is there, but no day has passed yet.
    EXPECT_EQ(calls, 0);
    SetDay(2);
    manager.CheckUp(1, Type::kDays);
    manager.TryToHandle();
    EXPECT_EQ(calls, 1);
    manager.CheckUp(2, Type::kUse);
    EXPECT_THAT(log.Take(), Contains(HasSubstr("[AppExperience] no exist handler id=2")));
}
} // namespace
