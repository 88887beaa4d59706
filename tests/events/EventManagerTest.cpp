/*
 * Sends lists of event codes to the event manager and checks which events it turns on and off. The
 * fixture registers a creator for four codes, whose events write each change into a shared log
 * that List hands back.
 */
#include "events/EventManager.h"

#include "events/DefaultEvent.h"
#include "tests/GameTest.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {
using Calls = std::vector<std::string>;

struct EventManagerTest : GameTest {
    EventManagerTest()
    {
        for (const int code : { 1, 2, 4, 7 })
            events->RegisterCustomListenerCreator(
                EventCode(code), [this] { return std::make_unique<DefaultEvent>(Note("on "), Note("off ")); });
    }
    DefaultEvent::Callback Note(std::string change)
    {
        return [this, change](EventCode code) { calls.push_back(change + std::to_string(int(code))); };
    }
    Calls List(const std::vector<int32_t>& codes)
    {
        events->OnEventList(codes);
        // Empties the log as it returns it, so each call reports only the changes its own list
        // caused.
        return std::exchange(calls, {});
    }
    EventManager* const events = EventManager::Instance();
    Calls calls;
};
} // namespace

TEST_F(EventManagerTest, FollowsTheServersList)
{
    EXPECT_THAT(List({ 1, 4 }), ElementsAre("on 1", "on 4"));
    // Only differences are reported: 4 stays on silently, 1 is missing and goes off, and 7 goes on
    // once although it is listed twice.
    EXPECT_THAT(List({ 4, 7, 7 }), ElementsAre("off 1", "on 7"));
    EXPECT_TRUE(events->IsEventOn(EventCode::TimeWinLoseBonus));
    EXPECT_FALSE(events->IsEventOn(EventCode::DailyLogin));
    EXPECT_NE(events->GetEvent(EventCode::DailyLogin), nullptr) << "late answers still find it";
    EXPECT_THAT(List({}), ElementsAre("off 4", "off 7"));
    EXPECT_THAT(List({}), IsEmpty());
}

TEST_F(EventManagerTest, EventsWithoutAnObjectRunToo)
{
    // No creator was registered for this event, so it has a state but no object.
    events->OnStartEvent(EventCode::Halloween);
    EXPECT_TRUE(events->IsEventOn(EventCode::Halloween));
    EXPECT_EQ(events->GetEvent(EventCode::Halloween), nullptr);
    events->OnEndEvent(EventCode::Halloween);
    EXPECT_FALSE(events->IsEventOn(EventCode::Halloween));
}
