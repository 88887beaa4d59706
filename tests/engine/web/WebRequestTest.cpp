/*
 * Sends real requests to a web server run by the test and checks bodies, errors, limits, forms,
 * redirects, files and certificates. Constructing a WebRequest starts it; a test then polls until
 * it is done and reads its error and text. Options given to WebRequest::SetUp apply to requests
 * made later, so tests that change them put the defaults back. Answers delayed by a minute or an
 * hour stand for ones that never come, which lets a test look at a request in the middle of its
 * work.
 */
#include "engine/web/WebRequest.h"

#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <list>

#include "standin/web/ServerCertificate.h"
#include "standin/web/WebServer.h"

using namespace std::chrono_literals;

namespace {
// Looks at a condition as the client does once per frame.
template <class Condition> bool Until(Condition condition)
{
    // The limit keeps a request that never ends from hanging the whole run. A steady clock is used
    // because it does not jump when the system's time is set.
    const auto end = std::chrono::steady_clock::now() + 20s;
    while (!condition()) {
        if (std::chrono::steady_clock::now() > end)
            return false;
        std::this_thread::sleep_for(1ms);
    }
    return true;
}

// Running out of time is noted as a failure but does not end the test, so the checks after it
// still run.
void Finish(const WebRequest& request)
{
    EXPECT_TRUE(Until([&] { return request.IsDone(); }));
}

std::string ErrorOf(const std::string& address, WebOptions options = {})
{
    const WebRequest request(address, std::move(options));
    Finish(request);
    return request.Error();
}

class WebRequestTest : public testing::Test {
protected:
    // TearDown comes before the fixture's members are destroyed, so requests are stopped while the
    // server still exists.
    void TearDown() override { WebRequest::StopAll(); }

    WebServer _server;
};
} // namespace

TEST_F(WebRequestTest, GetsABodyWithItsHeadersInOrder)
{
    _server.Answer("/list", { .Body = "\xEF\xBB\xBFversion 7" });
    const WebRequest request(
        _server.Address("/list?a=b"), { .Headers = { { "Cache-Control", "no-cache" }, { "Pragma", "no-cache" } } });
    Finish(request);
    EXPECT_EQ(request.Error(), "");
    EXPECT_TRUE(request.IsSent());
    EXPECT_EQ(request.Progress(), 1);
    // Body keeps the three bytes of the UTF-8 mark, 3 + 9 = 12, while Text leaves them out.
    EXPECT_EQ(request.Body().size(), 12u);
    EXPECT_EQ(request.Text(), "version 7");

    const WebQuestion question = _server.Questions().at(0);
    EXPECT_EQ(question.Method, "GET");
    EXPECT_EQ(question.Query, "a=b");
    ASSERT_GE(question.Headers.size(), 2u);
    const auto& headers = question.Headers;
    // The test's own headers are looked up from the back, as others may precede them.
    EXPECT_EQ(headers[headers.size() - 2].first, "Cache-Control");
    EXPECT_EQ(headers.back().first, "Pragma");
}

TEST_F(WebRequestTest, FailuresAreNamedWithoutStrayDigits)
{
    _server.Answer("/403", { .Status = 403 });
    _server.Answer("/500", { .Status = 500, .Body = "out of order" });
    _server.Answer("/cut", { .Body = std::string(10000, 'x'), .CutAfter = 5000 });
    _server.Answer("/silent", { .Status = 0 });
    _server.Answer("/round", { .Status = 302, .Headers = { { "Location", "/round" } } });
    _server.Answer("/to-file", { .Status = 302, .Headers = { { "Location", "file:///etc/hostname" } } });
    _server.Answer("/long", { .Body = std::string(5000, 'x') });
    std::string refused;
    {
        // This server is gone at the end of the block, so its address leads to a port where it no
        // longer listens.
        const WebServer gone;
        refused = gone.Address("/404");
    }

    EXPECT_EQ(ErrorOf(_server.Address("/403")), "HTTP 403");
    EXPECT_EQ(ErrorOf(_server.Address("/nowhere")), "HTTP 404");
    EXPECT_EQ(ErrorOf(_server.Address("/500")), "HTTP 500");
    // The limit itself is still allowed: 5000 bytes pass a limit of 5000, and the list below has
    // them fail at 4999.
    EXPECT_EQ(ErrorOf(_server.Address("/long"), { .SizeLimit = 5000 }), "");
    const std::pair<std::string, WebOptions> failures[] = {
        { refused, {} },
        { _server.Address("/cut"), {} },
        { _server.Address("/silent"), {} },
        { _server.Address("/round"), {} },
        { _server.Address("/to-file"), { .AllowFiles = true } },
        { _server.Address("/long"), { .SizeLimit = 4999 } },
        { "http://no-such-host-404.invalid/", {} },
        { "ftp://127.0.0.1/404", {} },
        { "no address", {} },
        { "", {} },
        { "file:///etc/hostname", {} },
        { "file:///no/such/404", { .AllowFiles = true } },
        { "file:///etc", { .AllowFiles = true } },
    };
    for (const auto& [address, options] : failures) {
        const std::string error = ErrorOf(address, options);
        EXPECT_FALSE(error.empty()) << address;
        // Many of these addresses contain digits, so an error that quoted its address would be
        // caught here and could be taken for an HTTP status.
        EXPECT_EQ(error.find_first_of("0123456789"), std::string::npos) << address << ": " << error;
        EXPECT_NE(error, "The transfer failed") << address;
    }
}

TEST_F(WebRequestTest, ASilentTransferFails)
{
    WebRequest::SetUp({ .LongestSilence = 200ms });
    _server.Answer("/never", { .Body = "late", .Delay = 60s });
    _server.Answer("/stalls", { .Body = std::string(1000, 'x'), .PieceSize = 500, .PieceDelay = 60s });
    // Ten pieces 50 ms apart take longer than the 200 ms limit in total, but no single pause comes
    // near it. The limit is on silence, not on the whole transfer.
    _server.Answer("/slow", { .Body = std::string(1000, 'x'), .PieceSize = 100, .PieceDelay = 50ms });
    const WebRequest never(_server.Address("/never")), stalls(_server.Address("/stalls")),
        slow(_server.Address("/slow"));
    // The defaults return while the requests are still under way. Two of them must fail by the
    // short limit all the same, so a request keeps the options in force when it was made.
    WebRequest::SetUp({});
    Finish(slow);
    EXPECT_EQ(slow.Error(), "") << "it never stood still";
    for (const WebRequest* const request : { &never, &stalls }) {
        Finish(*request);
        EXPECT_EQ(request->Error(), "The server did not answer in time");
    }
}

TEST_F(WebRequestTest, FollowsRedirects)
{
    _server.Answer("/old", { .Status = 301, .Headers = { { "Location", "/new" } }, .Body = "moved" });
    _server.Answer("/new", { .Body = "here" });
    const WebRequest request(_server.Address("/old"));
    Finish(request);
    EXPECT_EQ(request.Error(), "");
    // Only the final answer's body counts; the "moved" sent along with the redirect is dropped.
    EXPECT_EQ(request.Text(), "here");
}

TEST_F(WebRequestTest, IsSentLongBeforeItIsDoneAndProgressMovesBetween)
{
    _server.Answer("/late", { .Body = "late", .Delay = 1h });
    _server.Answer("/slow", { .Body = std::string(100000, 'x'), .PieceSize = 50000, .PieceDelay = 1h });
    for (const bool isPost : { false, true }) {
        WebOptions options;
        // Three million bytes give the post a real body to send, so IsSent is tested for an upload
        // as well as for a plain GET.
        if (isPost)
            options.Form.emplace().AddBinary("file", Bytes(3000000), "f");
        const WebRequest late(_server.Address("/late"), options);
        EXPECT_TRUE(Until([&] { return late.IsSent(); }));
        EXPECT_FALSE(late.IsDone());
    }

    WebRequest slow(_server.Address("/slow"));
    // The first 50000 of 100000 bytes have arrived and the rest is an hour away. Progress rests at
    // exactly one half, so polling cannot miss it.
    EXPECT_TRUE(Until([&] { return slow.Progress() == 0.5f; }));
    EXPECT_FALSE(slow.IsDone());
    // Bytes received so far are not shown in Body before the request is done.
    EXPECT_TRUE(slow.Body().empty());
    EXPECT_TRUE(WebRequest::IsAnyRunning());

    slow.Release();
    // Releasing twice is allowed. The request then counts as done, with an error.
    slow.Release();
    EXPECT_TRUE(slow.IsDone());
    EXPECT_NE(slow.Error(), "");
    // The transfer may end a little after Release returns, so this is waited for and not checked
    // at once.
    EXPECT_TRUE(Until([] { return !WebRequest::IsAnyRunning(); }));
}

TEST_F(WebRequestTest, SendsFormsInTheirOrder)
{
    _server.Answer("/form", { .Body = "ok" });
    WebForm texts;
    texts.AddText("name", "A & B = ü+1");
    texts.AddText("empty", "");
    EXPECT_EQ(ErrorOf(_server.Address("/form"), { .Form = texts }), "");

    // Holds a zero byte, dashes and 255, and has to arrive unchanged, neither cut at the zero nor
    // altered as text.
    const Bytes picture { 0, 13, 10, 13, 10, '-', '-', 255 };
    WebForm mixed;
    mixed.AddText("id", "77");
    mixed.AddBinary("svfile", picture, "report.png");
    mixed.AddBinary("photo", picture, "me.png", "image/png");
    mixed.AddText("last", "x");
    EXPECT_EQ(ErrorOf(_server.Address("/form"), { .Form = mixed }), "");
    // A form without fields still makes the request a POST.
    EXPECT_EQ(ErrorOf(_server.Address("/form"), { .Form = WebForm() }), "");

    const auto questions = _server.Questions();
    ASSERT_EQ(questions.size(), 3u);
    EXPECT_EQ(questions[0].Method, "POST");
    // A form of texts alone is sent URL-encoded: a blank becomes a plus, a real plus %2B, and ü
    // its two UTF-8 bytes. Adding binary data turns the form into separate parts, checked below.
    EXPECT_EQ(questions[0].Body, "name=A+%26+B+%3D+%C3%BC%2B1&empty=");
    EXPECT_EQ(questions[0].Part("name")->Value, "A & B = ü+1");

    const std::vector<WebPart>& parts = questions[1].Parts;
    ASSERT_EQ(parts.size(), 4u);
    EXPECT_EQ(parts[0].Name, "id");
    EXPECT_EQ(parts[0].Value, "77");
    EXPECT_FALSE(parts[0].FileName);
    EXPECT_EQ(parts[1].Name, "svfile");
    EXPECT_EQ(parts[1].Value, AsText(picture));
    EXPECT_EQ(parts[1].FileName, "report.png");
    EXPECT_EQ(parts[1].ContentType, "application/octet-stream");
    EXPECT_EQ(parts[2].ContentType, "image/png");
    EXPECT_EQ(parts[3].Name, "last");
    EXPECT_EQ(questions[2].Method, "POST");
}

TEST_F(WebRequestTest, ManyAtOnceWaitForTheirTurn)
{
    std::atomic<int> now = 0, most = 0;
    // Counts the handlers running at the same moment and keeps the highest count. The short sleep
    // makes them overlap, or parallel requests might go unnoticed.
    _server.Script("/photo", [&](const WebQuestion& question) {
        most = std::max(most.load(), ++now);
        std::this_thread::sleep_for(2ms);
        --now;
        return WebAnswer { .Body = question.Query };
    });
    // A list leaves its elements where they are as it grows, so the requests need be neither
    // copied nor moved.
    std::list<WebRequest> requests;
    for (int i = 0; i < 60; ++i)
        requests.emplace_back(_server.Address("/photo?" + std::to_string(i)));
    int number = 0;
    for (const WebRequest& request : requests) {
        Finish(request);
        EXPECT_EQ(request.Error(), "");
        EXPECT_EQ(request.Text(), std::to_string(number++));
    }
    // Of the 60 requests more than one runs at a time, but fewer than 30 reach the server
    // together.
    EXPECT_GT(most, 1);
    EXPECT_LT(most, 30);
}

TEST_F(WebRequestTest, CanBeDroppedAtAnyMoment)
{
    _server.Answer("/slow", { .Body = std::string(100000, 'x'), .PieceSize = 10000, .PieceDelay = 1ms });
    _server.Answer("/quick", { .Body = "quick" });
    for (int i = 0; i < 100; ++i) {
        const WebRequest slow(_server.Address("/slow")), quick(_server.Address("/quick"));
        // The wait grows from 0 to 4.95 ms, so the two requests are dropped at a different stage
        // in each round.
        std::this_thread::sleep_for(std::chrono::microseconds(i * 50));
        // Stops everything while both requests still exist. The rounds after it and the check
        // below show that new requests work afterwards.
        if (i == 50)
            WebRequest::StopAll();
    }
    EXPECT_EQ(ErrorOf(_server.Address("/quick")), "");
    EXPECT_TRUE(Until([] { return !WebRequest::IsAnyRunning(); }));
}

TEST_F(WebRequestTest, ReadsFilesByTheirLiteralPath)
{
    const auto file = std::filesystem::temp_directory_path()
        / ("web request %41 " + std::to_string(getpid()) + ".bin"); // neither blanks nor per cent signs are escaped
    // The unnamed stream is closed at the end of this statement, so the text is in the file before
    // the request reads it.
    std::ofstream(file) << "shipped";
    const WebRequest request("file://" + file.string(), { .AllowFiles = true });
    Finish(request);
    EXPECT_EQ(request.Text(), "shipped");
    EXPECT_EQ(request.Error(), "");
    std::filesystem::remove(file);
}

TEST_F(WebRequestTest, TrustsAServersOwnCertificateOnlyWhenTold)
{
    const ServerCertificate certificate;
    WebServer secure(0, &certificate);
    secure.Answer("/", { .Body = "secret" });
    secure.Answer("/cut", { .Body = "secret", .CutAfter = 3 });
    EXPECT_EQ(ErrorOf(secure.Address("/")), "The server's certificate is not trusted");
    // The refusal comes before anything is asked: the server has seen no question.
    EXPECT_TRUE(secure.Questions().empty());

    const auto file = std::filesystem::temp_directory_path() / ("certificate" + std::to_string(getpid()) + ".pem");
    std::ofstream(file) << certificate.Text();
    WebRequest::SetUp({ .ExtraCertificate = file });
    EXPECT_EQ(ErrorOf(secure.Address("/")), "");
    // Even with the certificate accepted, a body cut after 3 of its 6 bytes is an error.
    EXPECT_NE(ErrorOf(secure.Address("/cut")), "");
    // The options outlive this test, so they stop naming the file before it is removed.
    WebRequest::SetUp({});
    std::filesystem::remove(file);
}
