/*
 * Sends jobs and logins through FacebookManager to a scripted SDK and checks who hears of the end,
 * in which order and how often. Each request leaves two entries in the shared list of events:
 * first the job's own result, then what its callback saw of the queue. Init and a short step have
 * to come before a login can work.
 */
#include "client/facebook/FacebookManager.h"

#include "client/facebook/FacebookJobFactory.h"
#include "engine/social/ScriptedSocialSdk.h"
#include "tests/GameTest.h"

using testing::AllOf;
using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {
// Global because jobs are made by the factory and know no fixture. It outlives a test, so the
// fixture's constructor empties it.
std::vector<std::string> events;

// Asks for the player's friends.
class TestJob : public IFacebookJob {
public:
    struct Data {
        std::string Name;
    };
    explicit TestJob(Data data)
        : _data(std::move(data))
    {
    }
    void Run() override { CallAPI("me/friends?fields=id", GraphMethod::Get); }
    void OnFinish(const SocialResult& result) override
    {
        // An error with an empty text would still count as one; "done" stands only for no error at
        // all.
        events.push_back(_data.Name + ": " + result.Error.value_or("done"));
    }

private:
    const Data _data;
};

class FacebookManagerTest : public GameTest {
protected:
    FacebookManagerTest()
    {
        FacebookJobFactory::Register<TestJob>(FacebookJobType::FindFacebookFriend);
        events.clear();
    }
    void Request(const char* name)
    {
        // Called after OnFinish, when the finished job no longer counts as in process. So the last
        // one in the queue reads "none left".
        facebook->RequestJob(FacebookJobType::FindFacebookFriend, TestJob::Data { name }, [this](const SocialResult&) {
            events.push_back(facebook->IsAnyJobInProcess() ? "others wait" : "none left");
        });
    }

    ScriptedSocialSdk social { setup };
    FacebookManager* const facebook = FacebookManager::Instance();
};

TEST_F(FacebookManagerTest, JobsWaitForOneLogin)
{
    facebook->Init();
    Step(0.1f);
    Request("first");
    Request("second");
    EXPECT_TRUE(facebook->IsLoginInProcess());
    EXPECT_FALSE(facebook->IsLogin());
    Step(0.2f);
    EXPECT_THAT(events, ElementsAre("first: done", "others wait", "second: done", "none left"));
    // Both jobs were requested before the login ended, yet there is one login.
    EXPECT_THAT(social.Questions(), ElementsAre("login", "me/friends", "me/friends"));
    Request("third");
    Step(0.1f);
    // Three questions before and one now: the third job goes straight to its request.
    EXPECT_EQ(social.Questions().size(), 4u);
}

TEST_F(FacebookManagerTest, EveryJobAndLoginHearsHowItEnded)
{
    Request("too early");
    // No Step is needed, as the refusal comes within the call.
    EXPECT_THAT(std::exchange(events, {}), ElementsAre("too early: not initialized", "none left"));
    facebook->Init();
    Step(0.1f);

    social.Script("login", { .IsCancelled = true });
    Request("cancelled");
    int answers = 0;
    facebook->Login(nullptr, [&](const SocialResult& result) { answers += result.Error.has_value(); });
    // A second login during the first fails at once, before any time has passed.
    EXPECT_EQ(answers, 1);
    Step(0.1f);
    EXPECT_THAT(std::exchange(events, {}), ElementsAre("cancelled: login cancelled", "none left"));

    social.Script("login", { .Error = "" }); // an error without words
    facebook->Login(nullptr, [&](const SocialResult& result) { answers += result.Error.has_value(); });
    Step(0.1f);
    EXPECT_EQ(answers, 2);
    EXPECT_EQ(facebook->UserId(), "");

    // The fixture registers no job of this type, so the callback is answered at once and nothing
    // may stay in the queue.
    facebook->RequestJob(FacebookJobType::SharePhoto, {}, [&](const SocialResult&) { ++answers; });
    EXPECT_EQ(answers, 3);
    EXPECT_FALSE(facebook->IsAnyJobInProcess());
}

TEST_F(FacebookManagerTest, LoginRightAfterALogoutSucceeds)
{
    facebook->Init();
    Step(0.1f);
    int answers = 0;
    // Counts an answer only if the manager is logged in at that moment, so a login undone by the
    // logout would leave the sum below 2.
    const SocialSdk::Handler count = [&](const SocialResult&) { answers += facebook->IsLogin(); };
    facebook->Login(nullptr, count);
    Step(0.1f);
    const std::string token = facebook->AccessToken();
    EXPECT_FALSE(token.empty());
    facebook->Logout();
    facebook->Login(nullptr, count);
    Step(0.1f);
    EXPECT_EQ(answers, 2);
    // Each also holds for an empty list, hence the check that something was logged.
    EXPECT_THAT(log.Take(), AllOf(Not(IsEmpty()), Each(Not(HasSubstr(token)))));
}
} // namespace
