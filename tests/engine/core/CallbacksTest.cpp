/*
 * Exercises events and callback lists with handlers that append to one log string, so that the
 * order and number of calls can be read from the text. Some handlers change, clear or free the
 * very event or list that is calling them. Take hands over the log and empties it, so a comparison
 * covers just the calls since the one before.
 */
#include "engine/core/Callbacks.h"

#include "CoreTest.h"
#include "engine/core/Subscriptions.h"

namespace {
struct Target : Component {
    std::string* Log = nullptr;
    void Hear() { *Log += "t"; }
};

struct CallbacksTest : CoreTest {
    std::string log;
    Target& target = SceneObject::Create().AddComponent<Target>();
    CallbacksTest() { target.Log = &log; }
    Callback Say(const char* word)
    {
        return Callback([this, word] { log += word; });
    }
    std::string Take() { return std::exchange(log, {}); }
};
} // namespace

TEST_F(CallbacksTest, AnEventCallsInOrderAndTheLastOnesLast)
{
    Event<> event;
    event.AddLast(Say("z"));
    event.Add(&target, &Target::Hear);
    event.Add(Say("a"));
    event();
    EXPECT_EQ(Take(), "taz");
    EXPECT_TRUE(event.Has(&target, &Target::Hear));
    event.Remove(&target, &Target::Hear);
    event();
    EXPECT_EQ(Take(), "az");
}

TEST_F(CallbacksTest, HandlersMayChangeTheEventThatCallsThem)
{
    auto event = std::make_unique<Event<>>();
    event->Add(Callback([&] {
        // The handler added during this raise has to wait for a later one, and the one removed
        // here is skipped though its turn was still to come; hence 12.
        log += "1";
        event->Add(Say("new"));
        event->Remove(&target, &Target::Hear);
    }));
    event->Add(&target, &Target::Hear);
    event->Add(Say("2"));
    event->Raise();
    EXPECT_EQ(Take(), "12");

    event->Clear();
    event->Add(Callback([&] {
        log += "gone";
        event.reset();
    }));
    event->Add(Say("never"));
    event->Raise();
    EXPECT_EQ(Take(), "gone");
}

TEST_F(CallbacksTest, DestroyedTargetsAreSkippedHiddenOnesAreCalled)
{
    Event<> event;
    CallbackList list;
    event.Add(&target, &Target::Hear);
    list.Add(&target, &Target::Hear);
    target.Object().SetActive(false);
    event();
    list.Run();
    EXPECT_EQ(Take(), "tt");
    target.Object().Destroy();
    app.StepFrame();
    event();
    list.Run();
    EXPECT_EQ(Take(), "");
}

TEST_F(CallbacksTest, SubscriptionsEndTogetherAndMayBeginAgain)
{
    Event<> first;
    Event<int> second;
    Subscriptions subscriptions;
    const auto join = [&] {
        subscriptions.Add(first, &target, &Target::Hear);
        subscriptions.Add(second, &target, &Target::Hear);
    };
    join();
    // The first raise logs t and then ends both subscriptions, so second(1) already finds no
    // target.
    first.Add([&] { subscriptions.Clear(); });
    first.Add([&] { second(1); });
    first();
    first();
    EXPECT_EQ(Take(), "t"); // heard once, and nothing after the end
    join();
    second(2);
    target.Object().Destroy();
    app.StepFrame();
    second(3);
    EXPECT_EQ(Take(), "t");
}

TEST_F(CallbacksTest, AListIsSetAsideWhileItRuns)
{
    CallbackList list;
    list.Add(Callback([&, isFirst = true]() mutable {
        log += "old ";
        if (std::exchange(isFirst, false))
            list.Add(Say("new "));
    }));
    list.Run();
    EXPECT_EQ(Take(), "old ");
    list.Run(); // it stands behind the one that was added meanwhile
    EXPECT_EQ(Take(), "new old ");

    list.Set(Callback([&] {
        log += "set ";
        // Clearing during the run drops both the handler still waiting and the running one, so the
        // second run is silent.
        list.Clear();
    }));
    list.Add(Say("cleared "));
    list.Run();
    list.Run();
    EXPECT_EQ(Take(), "set ");
}

TEST_F(CallbacksTest, AListMayRunItselfAndLoseItsOwner)
{
    auto list = std::make_unique<CallbackList>();
    list->Add(Callback([&] {
        // The running handlers are out of the list by now, so the nested run meets b alone; then
        // the outer run goes on with c, which frees the list, and stops there.
        log += "a";
        list->Add(Say("b"));
        list->Run();
    }));
    list->Add(Callback([&] {
        log += "c";
        list.reset();
    }));
    list->Add(Say("never"));
    list->Run();
    EXPECT_EQ(Take(), "abc");
}
