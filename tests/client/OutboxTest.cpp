/*
 * Checks in which order an Outbox sends its lines and which of them it gives back when a request
 * fails. Outbox is handed one function that turns a line into a FindFriend request and another
 * that collects returned lines as text. Each case scripts the server's next answer, sends the same
 * four lines, and compares the requests counted after one second and after twelve with the
 * expected ones.
 */
#include "client/Outbox.h"

#include "engine/view/Button.h"
#include "net/NetworkPacketDispatcherHandler.h"
#include "protocol/FriendMessages.h"
#include "tests/client/LoginTest.h"

static void OnAnswer(const Response::FindFriend&) { }

TEST_F(LoginTest, FinishedLinesGoOutInTurnOrComeBackTogether)
{
    std::string back;
    Outbox outbox;
    outbox.Init(
        &Make("<object/>").AddComponent<Button>(),
        [](const Outbox::Line& line, UntilAnswered until) {
            return TapRequests::Send(Request::FindFriend { line.Text }, std::move(until));
        },
        [&](const Outbox::Line& line) { back += std::to_string(line.To) + ": " + line.Text + "; "; });
    GameClient::Instance()->gameNetworkManager()->packetHandler->RegisterDispatcher(&OnAnswer);
    LogIn();

    struct Case {
        const char* Name;
        std::function<void(AnswerScript&)> Prepare;
        size_t SentAtOnce, SentLater;
        std::string Back;
    };
    // The lines are 7 "ok", 7 "ok", 8 "hi" and 7 "go". Answered late, one goes out at once and
    // three follow. Refused, the three for 7 come back as one text, while "hi" still goes out,
    // which makes two requests at once. Without an answer, "hi" has to wait until the first
    // request has ended. After a cut nothing more is sent, and both receivers' lines come back.
    const Case cases[] = {
        { "answered late", [](AnswerScript& answer) { answer.Delay(3); }, 1, 3, "" },
        { "refused", [](AnswerScript& answer) { answer.Refuse(ResultCode::InvalidParam); }, 2, 0, "7: ok ok go; " },
        { "no answer", [](AnswerScript& answer) { answer.Silence(); }, 1, 1, "7: ok ok go; " },
        { "cut off", [](AnswerScript& answer) { answer.Cut(); }, 1, 0, "7: ok ok go; 8: hi; " },
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.Name);
        // Empties the servers' list, so that the login or the case before doesn't count in this
        // one.
        servers.TakeReceived();
        back.clear();
        one.Prepare(servers.Game());
        outbox.Send(7, "ok");
        outbox.Send(7, "ok");
        outbox.Send(8, "hi");
        outbox.Send(7, "go");
        Step(1);
        EXPECT_EQ(Received("Request::FindFriend").size(), one.SentAtOnce);
        // Long enough for an unanswered request to be given up, which takes about ten seconds.
        Step(11);
        EXPECT_EQ(Received("Request::FindFriend").size(), one.SentLater);
        EXPECT_EQ(back, one.Back);
        if (!Question().empty())
            TapOk();
    }
}
