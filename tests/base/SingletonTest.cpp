/*
 * Checks how long two kinds of singleton live: a component that is found in the scene or made on
 * demand, and a plain object made on first use. Both belong to one App, so the tests open several
 * in turn and look for leftovers. What the component sees during quitting and destruction is kept
 * in static pointers, because it can be read only after the component is gone.
 */
#include "base/shared/Singleton.h"

#include <gmock/gmock.h>

#include "base/shared/SingletonComponent.h"
#include "engine/core/ComponentInfo.h"
#include "tests/LogLines.h"

namespace {
class Manager : public SingletonComponent<Manager> {
public:
    static void Describe(ComponentInfo& info) { info.FullName("kuvbase.Manager"); }
    // Runs while Instance() may still be making the object; it must already find itself here, not
    // make another.
    void OnCreated() override { foundItself = Instance() == this; }
    void OnAppQuit() override { atQuit = Instance(); }
    void OnDestroyed() override
    {
        // The base goes first, so the next line asks after it has let go of the instance and must
        // get null.
        SingletonComponent::OnDestroyed();
        atDestruction = Instance();
    }

    bool foundItself = false;
    static inline Manager *atQuit, *atDestruction;
};

class Plain : public Singleton<Plain> {
public:
    int Number = 0;
};

TEST(SingletonTest, ComponentIsMadeOnceForEachApp)
{
    for (int run = 0; run < 2; ++run) {
        App app;
        app.OnEnd.AddLast([] { EXPECT_FALSE(Manager::Instance()); }); // or the next app would inherit it
        Manager* const manager = Manager::Instance();
        ASSERT_TRUE(manager);
        EXPECT_TRUE(manager->foundItself);
        EXPECT_EQ(manager->Object().Name(), "kuvbase.Manager");
        EXPECT_EQ(Manager::Instance(), manager);
        EXPECT_EQ(app.FindComponents<Manager>().size(), 1);
        // Set to something other than null, so that the null expected below must come from
        // OnDestroyed.
        Manager::atDestruction = manager;
        if (run == 0) {
            manager->Object().Destroy();
            // The destruction is carried out by the frame.
            app.StepFrame();
            EXPECT_FALSE(Manager::atDestruction);
            SceneObject::Create().AddComponent<Manager>();
            // Once destroyed, the singleton stays gone for this app, even with a new component in
            // the scene.
            EXPECT_FALSE(Manager::Instance());
        }
    }
    // Written last by the second run, whose manager was still alive when the app quit.
    EXPECT_TRUE(Manager::atQuit); // there still is one to save what it holds
    EXPECT_FALSE(Manager::atDestruction);
    EXPECT_FALSE(Manager::Instance());
}

TEST(SingletonTest, ComponentIsFoundInTheScene)
{
    App app;
    LogLines log;
    Manager& first = SceneObject::Create("first").AddComponent<Manager>();
    EXPECT_EQ(Manager::Instance(), &first);
    EXPECT_THAT(log.Take(), testing::IsEmpty());
}

TEST(SingletonTest, TwoComponentsAreReported)
{
    // A type of its own, so its static state is not shared with Manager.
    class Twin : public SingletonComponent<Twin> { };
    App app;
    LogLines log;
    Twin& first = SceneObject::Create().AddComponent<Twin>();
    SceneObject::Create().AddComponent<Twin>();
    EXPECT_EQ(Twin::Instance(), &first);
    // The second call repeats neither the search's verdict nor the report: a single line is
    // expected below.
    EXPECT_EQ(Twin::Instance(), &first);
    EXPECT_THAT(log.Take(),
        testing::ElementsAre("[Error] [Singleton] Something went really wrong  - there should never be more than 1 "
                             "singleton! Reopenning the scene might fix it."));
}

TEST(SingletonTest, PlainOneIsFreshAfterItsEnd)
{
    {
        App app;
        Plain::Instance()->Number = 1;
        EXPECT_EQ(Plain::Instance()->Number, 1);
        Plain::DestroyInstance();
        EXPECT_EQ(Plain::Instance()->Number, 0);
        // Left behind on purpose: the next app must start from 0 without a DestroyInstance.
        Plain::Instance()->Number = 2;
    }
    App app;
    EXPECT_EQ(Plain::Instance()->Number, 0);
}
} // namespace
