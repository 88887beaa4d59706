/*
 * Runs the scripted ad SDK in simulated time and checks which events come and in what order. Every
 * listener appends a word to one shared string; Heard steps the app and takes the string out, so
 * each check sees only what happened since the last one.
 */
#include "engine/ads/ScriptedAdSdk.h"

#include <gtest/gtest.h>

#include "engine/core/App.h"
#include "engine/device/HostSetup.h"

namespace {
class AdTest : public testing::Test {
protected:
    HostSetup setup;
    App app;
    std::string heard;

    void ListenTo(AdSdk& sdk)
    {
        const auto hear = [this](std::string what) {
            return [this, what](const AdSdk::Placement& placement) { heard += what + " "; };
        };
        sdk.OnConnectSuccess.Add([this] { heard += "connected "; });
        sdk.OnConnectFailure.Add([this] { heard += "unconnected "; });
        sdk.OnRequestSuccess.Add(hear("success"));
        sdk.OnRequestFailure.Add([this](const AdSdk::Placement&, const std::string&) { heard += "failure "; });
        sdk.OnContentReady.Add(hear("ready"));
        sdk.OnContentShown.Add(hear("shown"));
        sdk.OnContentDismissed.Add(hear("dismissed"));
    }
    std::string Heard(double seconds)
    {
        app.Step(seconds);
        return std::exchange(heard, {});
    }
};

TEST_F(AdTest, ConnectsByItselfOnceSomebodyListens)
{
    ScriptedAdSdk sdk(setup);
    sdk.FailingConnections = 1;
    // Five seconds without a listener must not use up the one failing connection, or "unconnected"
    // would never be heard below.
    app.Step(5);
    ListenTo(sdk);
    EXPECT_EQ(Heard(5), "unconnected ");
    EXPECT_FALSE(sdk.IsConnected());
    // After a failure the next attempt has to be asked for, and its answer comes only with a later
    // step.
    sdk.Connect();
    EXPECT_EQ(heard, "");
    EXPECT_EQ(Heard(5), "connected ");
    EXPECT_TRUE(sdk.IsConnected());
}

TEST_F(AdTest, ShowsContentOnce)
{
    // "video" is not named here and gets content. "unknown" is no outcome the script knows, so
    // "else" yields no placement at all.
    setup.Scripts = *JsonValue::Parse(R"({"ads":{"placements":{"empty":"noContent","broken":"failure",
        "else":"unknown"}}})");
    ScriptedAdSdk sdk(setup);
    ListenTo(sdk);
    Heard(1);

    const AdSdk::Placement video = sdk.CreatePlacement("video");
    video->RequestContent();
    EXPECT_FALSE(video->HasContent());
    EXPECT_EQ(Heard(1), "success ready ");
    EXPECT_TRUE(video->HasContent());
    video->Show();
    // The first Show uses the content up; the second does nothing, and "shown" is heard once.
    video->Show();
    EXPECT_FALSE(video->HasContent());
    EXPECT_EQ(Heard(1), "shown ");
    EXPECT_EQ(Heard(3), "dismissed ");

    // Having no content is still a successful request, only "ready" is missing.
    sdk.CreatePlacement("empty")->RequestContent();
    EXPECT_EQ(Heard(1), "success ");
    sdk.CreatePlacement("broken")->RequestContent();
    EXPECT_EQ(Heard(1), "failure ");
    EXPECT_EQ(sdk.CreatePlacement("else"), nullptr);
}
} // namespace
