/*
 * Checks WWWRequester against a small web server run by the test itself. `Keep` turns the outcome
 * of a request into one word or text in `answers`, while the server keeps the questions it was
 * asked, so both ends can be compared. Requests go on as the app is stepped; the answer reaches
 * the callback in a later frame, not inside the call.
 */
#include "base/web/WWWRequester.h"

#include "standin/web/WebServer.h"
#include "tests/GameTest.h"

namespace {
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pointee;
using namespace std::chrono_literals;

class WWWRequesterTest : public GameTest {
protected:
    // Exists just to run routines that a test can stop.
    struct Caller : Component { };
    Caller& caller = SceneObject::Create().AddComponent<Caller>();
    WWWRequester& requester = *WWWRequester::Instance();
    WebServer server;
    std::vector<std::string> answers;

    WWWRequester::Answer Keep()
    {
        // Validity is asked first, because reading a request that has been released throws. The
        // callback refers to the fixture, which has to outlive the request.
        return [this](const auto& request) {
            answers.push_back(!request->IsValid() ? request->isTimeout ? "time-out" : "lost"
                    : request->IsError()          ? request->GetErrorMessage()
                                                  : request->GetText());
        };
    }
};

TEST_F(WWWRequesterTest, GetsATextAndSendsForms)
{
    server.Answer("/status", { .Body = "ok" });
    server.Answer("/gone", { .Status = 404 });
    requester.Call(server.Address("/status"), Keep(), 10);
    // Lets the request finish before the next one starts, so answers and questions have a fixed
    // order.
    Step(0.2f);
    requester.Call(server.Address("/status"), WWWRequester::CreateFormData(), Keep(), 10, true);
    Step(0.2f);
    WWWRequestForm form = WWWRequester::CreateFormData();
    form.AddField("id", 7);
    requester.Call(server.Address("/gone"), form, Keep(), 10);
    Step(0.2f);
    EXPECT_THAT(answers, ElementsAre("ok", "ok", "HTTP 404"));

    const auto questions = server.Questions();
    ASSERT_EQ(questions.size(), 3u);
    EXPECT_THAT(questions[0].Header("Cache-Control"), Pointee(std::string("no-cache, no-store, must-revalidate")));
    EXPECT_THAT(questions[0].Header("Pragma"), Pointee(std::string("no-cache")));
    // The last argument of the second call allowed caching, so the headers against it are left
    // out.
    EXPECT_FALSE(questions[1].Header("Pragma"));
    EXPECT_EQ(questions[1].Method, "GET"); // a form without fields
    EXPECT_EQ(questions[2].Method, "POST");
    EXPECT_EQ(questions[2].Body, "id=7");
}

TEST_F(WWWRequesterTest, GivesUpInTime)
{
    server.Answer("/slow", { .Body = "late", .Delay = 60s });
    requester.Call(server.Address("/slow"), Keep(), 5);
    app.StepFrame();
    Pause(600); // the frame after it counts as a second
    // The long pause must not use up the 5-second limit: five more seconds still bring no answer,
    // and the 0.2 after them ends the request.
    for (int i = 0; i < 5; ++i)
        app.StepFrame(1);
    EXPECT_THAT(answers, IsEmpty());
    app.StepFrame(0.2);
    EXPECT_THAT(answers, ElementsAre("time-out"));

    // No answer comes inside the call.
    requester.Call(server.Address("/slow"), Keep(), 5);
    // A limit of 0 has run out from the start, yet the answer waits for a frame. The call above it
    // is still open, so one answer is added.
    requester.Call(server.Address("/slow"), Keep(), 0);
    EXPECT_EQ(answers.size(), 1u);
    app.StepFrame();
    app.StepFrame();
    EXPECT_EQ(answers.size(), 2u);
}

TEST_F(WWWRequesterTest, CallbacksMayFailOrKeepTheRequest)
{
    server.Answer("/status", { .Body = "ok" });
    WWWRequester::Request kept, released;
    // The last argument keeps the request from being released after its callback, so its text can
    // be read later.
    requester.Call(
        server.Address("/status"), [&](const auto& request) { kept = request; }, 10, false, false);
    requester.Call(
        server.Address("/status"),
        [&](const auto& request) {
            released = request;
            throw std::runtime_error("broken callback");
        },
        10);
    Step(0.2f);
    EXPECT_EQ(kept->GetText(), "ok");
    // Released after the callback by default, even though the callback threw; the exception ends
    // up as a warning in the log.
    EXPECT_FALSE(released->IsValid());
    EXPECT_THROW(released->GetText(), std::logic_error);
    EXPECT_THAT(log.Take(), ElementsAre("[Warning] broken callback"));
}

TEST_F(WWWRequesterTest, PartOfARoutineEndsWithIt)
{
    server.Answer("/slow", { .Body = "late", .Delay = 60s });
    server.Answer("/status", { .Body = "ok" });
    const RoutineHandle first = caller.StartRoutine(requester.CallCoroutine(server.Address("/slow"), Keep(), 10));
    // Stopping the routine drops its request without an answer, and the next one is not held up by
    // it.
    caller.StopRoutine(first);
    const RoutineHandle second = caller.StartRoutine(requester.CallCoroutine(server.Address("/status"), Keep(), 10));
    Step(0.2f);
    EXPECT_FALSE(second);
    EXPECT_THAT(answers, ElementsAre("ok"));
}
} // namespace
