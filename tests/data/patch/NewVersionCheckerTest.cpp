/*
 * Looks up the newest version on the store's page and, once a fallback address is set, in a text
 * file if the page can't be read. Check serves a page, steps frames until the callback comes, and
 * makes sure that it came once and with the value kept in the checker.
 */
#include "data/patch/NewVersionChecker.h"

#include "standin/web/WebServer.h"
#include "tests/GameTest.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {
class NewVersionCheckerTest : public GameTest {
protected:
    NewVersionCheckerTest() { setup.Server = server.Address(); }
    std::string Check(const WebAnswer& page)
    {
        server.Answer("/store/apps/details", page);
        std::vector<std::string> results;
        checker.GetVersion([&](const std::string& version) { results.push_back(version); });
        app.StepUntil([&] { return !results.empty(); });
        EXPECT_THAT(results, ElementsAre(checker.version));
        return checker.version;
    }

    WebServer server;
    NewVersionChecker& checker = *NewVersionChecker::Instance();
};

TEST_F(NewVersionCheckerTest, ReadsTheStoresPageThenTheFile)
{
    EXPECT_EQ(Check({ .Body = "<i itemprop=\"softwareVersion\"> 1.4.2 </i>" }), "1.4.2");
    EXPECT_THAT(server.Questions().back().Query, HasSubstr("id=com.pelnargames.poker&gl=us"));
    // A version without the "<" that ends it isn't accepted. With no fallback set, these pages
    // give an empty version and no message.
    for (const WebAnswer& page : { WebAnswer { .Body = "softwareVersion\">1.4.2" }, { .Body = "" }, { .Status = 404 } })
        EXPECT_EQ(Check(page), "");
    EXPECT_THAT(log.Take(), IsEmpty());

    server.Answer("/files/newestversion_Android.txt", { .Body = "1.5.0\r\n" });
    checker.fallbackUrl = server.Address("/files/");
    EXPECT_EQ(Check({ .Body = "changed" }), "1.5.0");
    EXPECT_THAT(
        log.Take(), ElementsAre(HasSubstr("[NewVersionChecker] Cannot read version in page's contents. url: ")));
}

TEST_F(NewVersionCheckerTest, ANewCheckSilencesTheOldOne)
{
    // Still under way when Check starts the next one; its callback must not be called any more.
    checker.GetVersion([](const std::string&) { FAIL(); });
    EXPECT_EQ(Check({ .Body = "softwareVersion\">2.0<" }), "2.0");
}
} // namespace
