/*
 * Checks which tutorial step starts, when a chain of steps counts as done, and what changes with
 * the player. The fixture logs in player 17 at level 4, enters a bare menu scene and lets the
 * manager open steps. The tests add steps from markup and end them with Confirm or Skip. They then
 * compare the order noted in TestStep::Ran with what UserData::tutorial keeps for each player. A
 * Step comes before most checks, as the manager needs time to move on.
 */
#include "events/tutorial/TutorialManager.h"

#include "base/scene/IScene.h"
#include "base/scene/SceneFactory.h"
#include "base/scene/SceneManager.h"
#include "client/player/MyUserData.h"
#include "data/UserData.h"
#include "data/user/TutorialData.h"
#include "events/tutorial/ITutorial.h"
#include "protocol/ProfileMessages.h"
#include "tests/ui/PopupTest.h"
#include "ui/popup/EventPopupQueue.h"
#include "ui/popup/PopupType.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {
struct Menu : IScene { };

// Notes that it runs.
class TestStep : public ITutorial {
public:
    // Shared by all steps and outliving each test, so the fixture clears it first.
    static inline std::vector<std::string> Ran;

private:
    void OnRun() override { Ran.push_back(id() + subID()); }
};

class TutorialManagerTest : public PopupTest {
protected:
    TutorialManagerTest()
    {
        TestStep::Ran.clear();
        // Add builds TestStep from markup, so its type has to be known before the first step is
        // added.
        app.ComponentTypes.Add<Menu>();
        app.ComponentTypes.Add<TestStep>();
        SceneFactory::Register<Menu>(SceneType::MainMenu);
        SceneManager::Instance()->ChangeScene(SceneType::MainMenu);
        UserData::Create();
        MyUserData::Instance()->UpdateLoginData({ .PlayerUid = 17, .Level = 4 });
        Step(0.1f);
        tutorials->StartToOpen();
    }
    // "a1 b": step a1, of the highest priority if it has a mark, followed by b.
    Ref<ITutorial> Add(const std::string& id, const std::string& sub, const std::string& more = "")
    {
        // What is passed as more has to close the TestStep tag, either with "/>" or with children
        // and an end tag.
        return Make("<object><TestStep _id=\"" + id + "\" _subID=\"" + sub + "\" " + more + "</object>")
            .GetComponent<ITutorial>();
    }
    // 17 is the player the fixture logs in, whoever is logged in when this is asked.
    static bool IsDone(const char* id) { return UserData::tutorial->IsCompleted(17, id); }

    TutorialManager* const tutorials = TutorialManager::Instance();
};
} // namespace

TEST_F(TutorialManagerTest, RunsTheMostImportantStepThatMay)
{
    Open(PopupType::MsgOk); // nothing begins meanwhile
    Add("a", "1", "/>");
    Add("b", "1", "priority=\"Important\"/>");
    // The two most important steps may not run: c wants level 5 and the player has 4, d wants b to
    // be completed. That leaves b, which goes before a by its priority.
    Add("c", "1", R"(priority="VeryImportant"><_runTriggersData type="Level" data="5"/></TestStep>)");
    Add("d", "1", R"(priority="VeryImportant"><_runTriggersData type="CompletedTutorial" data="b"/></TestStep>)");
    EXPECT_THAT(TestStep::Ran, testing::IsEmpty());
    manager->CloseAllPopups(PopupType::None, true, true);
    Step(1);
    EXPECT_THAT(TestStep::Ran, ElementsAre("b1"));
}

TEST_F(TutorialManagerTest, AChainEndsWithItsLastStepOrWhenTheNextMayNotRun)
{
    const Ref<ITutorial> first = Add("a", "1", "_nextConnectionSubID=\"2\" priority=\"Important\"/>");
    const Ref<ITutorial> second = Add("a", "2", "_nextConnectionSubID=\"3\"/>");
    // The chain leads here, but level 5 is out of reach, so confirming a2 completes the whole of
    // a.
    Add("a", "3", R"(><_runTriggersData type="Level" data="5"/></TestStep>)");
    first->Confirm();
    Step(0.1f);
    EXPECT_THAT(TestStep::Ran, ElementsAre("a1", "a2"));
    EXPECT_FALSE(IsDone("a"));
    second->Confirm();
    Step(0.1f);
    EXPECT_TRUE(IsDone("a"));
    EXPECT_FALSE(tutorials->IsInProgress());
    // A step that is added to a completed tutorial doesn't run any more.
    Add("a", "4", "/>");
    Step(0.1f);
    EXPECT_THAT(TestStep::Ran, ElementsAre("a1", "a2"));
}

TEST_F(TutorialManagerTest, AStepThatGoesWithItsObjectBeginsAnew)
{
    // The step goes without Confirm or Skip, so nothing is completed and its successor with the
    // same ids may run.
    Add("a", "1", "/>")->Object().Destroy();
    Step(0.1f);
    EXPECT_FALSE(tutorials->IsInProgress());
    EXPECT_FALSE(IsDone("a"));
    // Skip completes a tutorial just as Confirm does.
    Add("a", "1", "/>")->Skip();
    Step(0.1f);
    EXPECT_THAT(TestStep::Ran, ElementsAre("a1", "a1"));
    EXPECT_TRUE(IsDone("a"));
}

TEST_F(TutorialManagerTest, WhoLogsInIsAskedWhatHeHasDone)
{
    const auto logIn = [this](uint64_t player) {
        MyUserData::Instance()->UpdateLoginData({ .PlayerUid = player });
        Step(0.1f);
    };
    UserData::tutorial->SetCompleted(18, "a", true);
    // Holds a1 back while player 17 is still logged in, for whom it would start.
    tutorials->StopToOpen();
    Add("a", "1", "/>");
    logIn(18);
    tutorials->StartToOpen();
    Step(0.1f);
    EXPECT_THAT(TestStep::Ran, testing::IsEmpty());
    // The step that player 18 had no need of starts as soon as 17 is back, without being added
    // again.
    logIn(17);
    EXPECT_THAT(TestStep::Ran, ElementsAre("a1"));
}

TEST_F(TutorialManagerTest, AnotherPlayerSeesAllStepsAnew)
{
    const Ref<ITutorial> first = Add("a", "1", "_nextConnectionSubID=\"2\" priority=\"Important\"/>");
    Add("a", "2", "/>");
    first->Confirm();
    Step(0.1f);
    // The player changes while a2 is open, so the chain starts over at a1 with the same step
    // objects.
    MyUserData::Instance()->UpdateLoginData({ .PlayerUid = 18 });
    Step(0.1f);
    EXPECT_THAT(TestStep::Ran, ElementsAre("a1", "a2", "a1"));
    first->Confirm();
    Step(0.1f);
    EXPECT_THAT(TestStep::Ran, ElementsAre("a1", "a2", "a1", "a2"));
    // This asks about player 17, who never confirmed a2.
    EXPECT_FALSE(IsDone("a"));
}

TEST_F(TutorialManagerTest, TheSecondOfTwoLikeStepsIsRefusedAndTakesNothingAway)
{
    // Keeps the first a1 waiting, so that it is only known and has not run when its double
    // arrives.
    tutorials->StopToOpen();
    Add("a", "1", "/>");
    log.Take();
    const Ref<ITutorial> second = Add("a", "1", "/>");
    EXPECT_THAT(log.Take(), Contains(HasSubstr("already been completed")));
    // The double has the same ids as the first step. Its end must not remove the first one, which
    // still has to run.
    second->Object().Destroy();
    tutorials->StartToOpen();
    Step(0.1f);
    EXPECT_THAT(TestStep::Ran, ElementsAre("a1"));
}
