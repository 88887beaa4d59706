/*
 * Drives a social SDK that answers from a script: a login, request or dialog is started by a call
 * and answered only when the app steps. The tests check what is answered, in which order, and that
 * a login outlives the object that made it. The fixture's LogIn does one such round trip and turns
 * the answer into text that can be compared.
 */
#include "engine/social/ScriptedSocialSdk.h"

#include <gtest/gtest.h>

#include "engine/core/App.h"
#include "engine/device/HostSetup.h"
#include "engine/files/Files.h"

namespace {
class SocialTest : public testing::Test {
protected:
    HostSetup setup;
    App app;

    // A cancelled login while logged out gives "out cancelled"; a successful one for user 7 gives
    // "in 7".
    static std::string Describe(const SocialSdk& sdk, const SocialResult& result)
    {
        std::string text = sdk.IsLoggedIn() ? "in" : "out";
        text += result.Error ? " error:" + *result.Error : "";
        text += result.IsCancelled ? " cancelled" : "";
        text += result.AccessToken ? " " + result.AccessToken->UserId : "";
        return text;
    }
    // How a login is answered, as its handler sees it.
    std::string LogIn(SocialSdk& sdk)
    {
        std::string answers;
        sdk.LogIn({ "email" }, [&](const SocialResult& result) { answers += Describe(sdk, result) + ";"; });
        EXPECT_EQ(answers, "") << "within the call";
        // The handler refers to the local answers, so it has to be called within this step.
        app.Step(1);
        return answers;
    }
};

TEST_F(SocialTest, AnswersEachLoginOnce)
{
    // The login answers are used up in order; the third login finds none left and succeeds as user
    // 7.
    setup.Scripts = *JsonValue::Parse(R"({"social":{"userId":"7","answers":{"login":[{"cancelled":true},
        {"error":""}]}}})");
    ScriptedSocialSdk sdk(setup);
    int ready = 0;
    const auto onReady = [&] { ++ready; };
    sdk.Initialise(Callback(onReady), {});
    EXPECT_FALSE(sdk.IsInitialised());
    app.Step(1);
    EXPECT_TRUE(sdk.IsInitialised());

    EXPECT_EQ(LogIn(sdk), "out cancelled;");
    // An empty error text still counts as an error, since the presence of Error decides.
    EXPECT_EQ(LogIn(sdk), "out error:;");
    EXPECT_EQ(LogIn(sdk), "in 7;");

    // Linking an account does all three at once.
    sdk.LogOut();
    EXPECT_FALSE(sdk.IsLoggedIn());
    sdk.Initialise(Callback(onReady), {});
    // A second Initialise is ready without a step, yet its callback is called as well: ready is 2
    // at the end.
    EXPECT_TRUE(sdk.IsInitialised());
    EXPECT_EQ(LogIn(sdk), "in 7;");
    EXPECT_EQ(ready, 2);
}

TEST_F(SocialTest, KeepsTheSession)
{
    setup.Folders.Data = testing::TempDir() + "/social_test";
    Files::CreatePrivateFolder(setup.Folders.Data);
    std::string first;
    {
        ScriptedSocialSdk sdk(setup);
        sdk.Initialise({}, {});
        first = LogIn(sdk);
    }
    {
        ScriptedSocialSdk sdk(setup);
        EXPECT_FALSE(sdk.IsLoggedIn());
        sdk.Initialise({}, {});
        EXPECT_TRUE(sdk.IsLoggedIn()) << "before it is ready";
        // Logging out must also clear the saved session, or the next object would find it again.
        sdk.LogOut();
    }
    ScriptedSocialSdk sdk(setup);
    sdk.Initialise({}, {});
    EXPECT_FALSE(sdk.IsLoggedIn());
    EXPECT_EQ(LogIn(sdk), first) << "it is the same person";
    Files::DeleteTree(setup.Folders.Data);
}

TEST_F(SocialTest, AnswersQuestions)
{
    ScriptedSocialSdk sdk(setup);
    sdk.Script("invite", { .Values = *JsonValue::Parse(R"({"to[0]":"1","to[1]":"2"})") });
    std::vector<SocialResult> results;
    std::string shown;
    sdk.Initialise({}, [&](bool isShown) { shown += isShown ? "game " : "dialog "; });
    const auto keep = [&](const SocialResult& result) { results.push_back(result); };
    sdk.Request(GraphMethod::Get, "/me/friends?fields=name", keep, {});
    sdk.Request(GraphMethod::Get, "123_456?fields=type", keep, {});
    sdk.Invite({ .Message = "Play!" }, keep);
    sdk.ShareLink("https://example.com", "", "", std::nullopt, keep);
    app.Step(1);
    ASSERT_EQ(results.size(), 4u);
    EXPECT_GT(results[0].Values["data"].Count(), 0u);
    EXPECT_EQ(results[1].Values["id"].Text(), "123_456");
    EXPECT_EQ(results[2].Values["to[1]"].Text(), "2");
    EXPECT_TRUE(results[3].IsShare);
    // The invitation and the shared link open a dialog each, so two pairs are reported; the two
    // requests report nothing.
    EXPECT_EQ(shown, "dialog game dialog game ");
    for (const SocialResult& result : results)
        EXPECT_FALSE(result.Error);
}
} // namespace
