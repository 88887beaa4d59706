/*
 * Follows requests sent by a tap until they end by an answer, a refusal, a timeout or a lost
 * connection. While one is open, its button is disabled and a second tap is turned down. The
 * fixture logs in, and its Tap sends a ChangeName request that counts failures, while a registered
 * dispatcher counts answers. The tests script the servers, let time pass, and then compare the
 * counters, the button and the open box.
 */
#include "client/TapRequests.h"

#include "client/player/MyUserData.h"
#include "data/texts/TextId.h"
#include "engine/view/Button.h"
#include "net/NetworkPacketDispatcherHandler.h"
#include "protocol/ProfileMessages.h"
#include "tests/client/LoginTest.h"

static constexpr char kSorry[] = "Something went wrong. Please try again later.";

class TapRequestsTest : public LoginTest {
protected:
    TapRequestsTest()
    {
        GameClient::Instance()->gameNetworkManager()->packetHandler->RegisterDispatcher(&TapRequestsTest::OnAnswer);
        LogIn();
        // The counter is static because the dispatcher is given a plain function, so it would
        // otherwise keep its value from one test to the next.
        answers = 0;
    }
    // An answer counts only if its request is still open while the handlers hear of it; otherwise
    // this adds 0.
    static void OnAnswer(const Response::ChangeName&) { answers += TapRequests::IsOpen<Request::ChangeName>(); }
    bool Tap()
    {
        return TapRequests::Send(
            Request::ChangeName { "Ada" }, { .Buttons = { &button }, .OnFailed = [this](ResultCode) { ++failures; } });
    }

    Button& button = Make("<object/>").AddComponent<Button>();
    int failures = 0;
    static inline int answers = 0;
};

TEST_F(TapRequestsTest, EachEndsAndGivesItsButtonBack)
{
    struct Case {
        const char* Name;
        std::function<void()> Prepare;
        float Seconds; // until the button is back
        int Answers, Failures;
        std::string Message;
    };
    AnswerScript& answer = servers.Game();
    // An answer delayed by 8 seconds gives the button back within 8.6, so waiting that long is no
    // timeout; silence is given up by 10.5. A refusal counts as an answer and as a failure but
    // opens no box, whereas silence and a cut show the general message.
    for (const Case& one : std::vector<Case> {
             { "answered", [&] {}, 0.6f, 1, 0, "" },
             { "answered late", [&] { answer.Delay(8); }, 8.6f, 1, 0, "" },
             { "refused", [&] { answer.Refuse(ResultCode::AlreadyExists); }, 0.6f, 1, 1, "" },
             { "no answer", [&] { answer.Silence(); }, 10.5f, 0, 1, kSorry },
             { "cut off", [&] { answer.Cut(); }, 2, 0, 1, kSorry },
         }) {
        SCOPED_TRACE(one.Name);
        answers = failures = 0;
        one.Prepare();
        EXPECT_TRUE(Tap());
        EXPECT_FALSE(button.IsEnabled());
        EXPECT_FALSE(Tap()) << "a double tap";
        Step(one.Seconds);
        EXPECT_TRUE(button.IsEnabled());
        EXPECT_EQ(answers, one.Answers);
        EXPECT_EQ(failures, one.Failures);
        EXPECT_EQ(Question(), one.Message);
        if (!one.Message.empty())
            TapOk();
        // Nothing may follow later, neither a second failure for the same request nor another box.
        Step(20);
        EXPECT_EQ(failures, one.Failures);
        EXPECT_EQ(Question(), "");
    }
}

TEST_F(TapRequestsTest, TheNextPlayerHearsNothingOfThem)
{
    int changes = 0;
    MyUserData::Instance()->onChangePlayer.Add([&] { ++changes; });
    // The guest login is still stored, so the same player returns and no change of player is
    // reported.
    LogIn();
    EXPECT_EQ(changes, 0) << "the same one is back";

    servers.Game().Silence();
    Tap();
    // Without the stored login the next one brings a different player. The open request then ends
    // as a failure and frees the button, but no box appears.
    UserData::lastLogin->DeleteData("Guest");
    LogIn();
    Step(1);
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(failures, 1);
    EXPECT_TRUE(button.IsEnabled());
    EXPECT_EQ(Question(), "");
}

TEST_F(TapRequestsTest, WithoutASessionATapBeginsALogin)
{
    servers.GoAway();
    GameClient::Instance()->Login();
    // Gives the login time to fail and to open its box, which TapOk needs.
    Step(18);
    TapOk();
    servers.ComeBack();
    // Nothing is sent and the button stays usable, but the tap itself starts the login that
    // succeeds below. The player is told that something went wrong and can then tap again.
    EXPECT_FALSE(Tap());
    EXPECT_TRUE(button.IsEnabled());
    Step(10);
    EXPECT_TRUE(IsLoggedIn());
    EXPECT_EQ(Question(), kSorry);
    EXPECT_TRUE(Tap());
}
