#include "client/GameClient.h"
#include "client/facebook/FacebookManager.h"
#include "engine/social/ScriptedSocialSdk.h"
#include "social/FriendListData.h"
#include "social/Types.h"
#include "social/facebook/FacebookJobReadPost.h"
#include "social/facebook/FacebookJobSharePost.h"
#include "social/facebook/FindFacebookFriend.h"
#include "social/facebook/FriendAppRequest.h"
#include "standin/game/StandIn.h"
#include "tests/GameTest.h"
#include "tests/client/Settings.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {
class FacebookJobsTest : public GameTest {
protected:
    FacebookJobsTest()
    {
        for (const char* const size : { "CLIENT_SEND_BUF_SIZE", "CLIENT_RECV_BUF_SIZE" })
            settings.Set(size, "65536");
        settings.Set("CLIENT_MAX_COMMAND_QUEUE_COUNT", "64");
        RegisterSocialJobs();
        GameClient::Instance()->Init();
        GameClient::Instance()->gameNetworkManager()->Connect("127.0.0.1", servers.GamePort());
        network.Init();
        Step(0.1f);
        network.Login();
        Step(0.1f);
        servers.TakeReceived();
    }
    // What the game server hears of it.
    std::vector<std::string> Run(FacebookJobType type, AnyValue data)
    {
        ended = 0;
        network.RequestJob(type, data, { [this](const SocialResult&) { ++ended; } });
        Step(0.1f);
        EXPECT_EQ(ended, 1) << "every job ends once";
        EXPECT_FALSE(network.IsAnyJobInProcess());
        return servers.TakeReceived();
    }
    // The text has to be valid JSON, since the parsed value is used without a check.
    static SocialResult Answer(const char* values) { return { .Values = *JsonValue::Parse(values) }; }

    Settings settings { setup.Folders.Data };
    ScriptedSocialSdk sdk { setup };
    // Built before the constructor's body, which needs its port to connect.
    StandIn servers;
    FacebookManager& network = *FacebookManager::Instance();
    int ended = 0;
};

TEST_F(FacebookJobsTest, TheServerLearnsWhoWasInvited)
{
    // The invited come either as one text parted by commas or under numbered keys. Those are read
    // from to[0] up to the first gap: without to[2], to[3] is not reached, and without to[0] there
    // is nobody to report.
    const struct {
        const char* Answer;
        std::vector<std::string> Received;
    } cases[] = {
        { R"({"to":"31,32,33"})", { R"(Request::AddInvitedFacebookFriend {FacebookIDList: ["31", "32", "33"]})" } },
        { R"({"to[0]":"31","to[1]":"32","to[3]":"34"})",
            { R"(Request::AddInvitedFacebookFriend {FacebookIDList: ["31", "32"]})" } },
        { R"({"to[1]":"32"})", {} },
        { "{}", {} },
    };
    for (const auto& [answer, received] : cases) {
        sdk.Script("invite", Answer(answer));
        EXPECT_EQ(Run(FacebookJobType::FriendAppRequest, FriendAppRequest::Data { "Come", "Play" }), received)
            << answer;
    }
}

TEST_F(FacebookJobsTest, ADoubleTapInvitesOnce)
{
    // The second call comes before any step, while the first invitation is still under way, and is
    // dropped.
    for (int i = 0; i < 2; ++i)
        FriendAppRequest::Invite();
    Step(0.1f);
    EXPECT_THAT(sdk.Questions(), ElementsAre("login", "invite"));
    FriendAppRequest::Invite();
    // The first has ended, so this one is asked at once, without a step: two questions before and
    // one now.
    EXPECT_EQ(sdk.Questions().size(), 3u);
}

TEST_F(FacebookJobsTest, TheServerIsAskedWhichFriendsPlay)
{
    // The entry without an id and the one that is no object are left out, so only "7" is sent on.
    sdk.Script("me/friends", Answer(R"({"data":[{"id":"7","name":"Mina","picture":{"data":{"url":"u"}}},{},"?"]})"));
    EXPECT_THAT(Run(FacebookJobType::FindFacebookFriend, FindFacebookFriend::Data {}),
        ElementsAre(R"(Request::FacebookFriendList {FacebookIDs: ["7"]})"));
    EXPECT_EQ(FriendListData::Instance()->getFacebookInfo("7").FaceBookName, "Mina");
    // A failed question tells the server nothing and leaves the friends found before in place.
    sdk.Script("me/friends", { .Error = "no network" });
    EXPECT_THAT(Run(FacebookJobType::FindFacebookFriend, FindFacebookFriend::Data {}), IsEmpty());
    EXPECT_EQ(FriendListData::Instance()->_FriendFaceBookInfoList.size(), 1u);
}

TEST_F(FacebookJobsTest, WithoutAPostOrALinkAJobEndsToo)
{
    // Empty data must not leave a job hanging, for Run checks that it ended. No dialog opens for
    // either, so the login stays the only question.
    Run(FacebookJobType::ReadPost, FacebookJobReadPost::Data {});
    Run(FacebookJobType::SharePost, FacebookJobSharePost::Data {});
    EXPECT_THAT(sdk.Questions(), ElementsAre("login"));
}
} // namespace
