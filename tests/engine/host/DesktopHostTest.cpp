/*
 * Plays the part of the game towards DesktopHost: it calls the host's methods by name and compares
 * the events that come back to a listening component. Answers arrive in later frames, so Ask()
 * makes the call, makes sure that nothing came at once, steps two seconds and returns what was
 * collected. The helpers below the fixture build the expected JSON texts. Users' choices, such as
 * pressed buttons, purchases and photos, come from lists in host.Script that a test fills
 * beforehand.
 */
#include "engine/host/DesktopHost.h"

#include <gtest/gtest.h>

#include "engine/core/App.h"
#include "engine/core/ComponentInfo.h"
#include "engine/device/Desktop.h"
#include "engine/device/HostSetup.h"

namespace {
struct Listener : Component {
    // Registers the method under the name by which events are delivered; initPlugin gives the name
    // of the object that has it.
    static void Describe(ComponentInfo& info) { info.Handler("OnEventCallback", &Listener::OnEventCallback); }
    void OnEventCallback(const std::string& event) { Events.push_back(event); }
    std::vector<std::string> Events;
};

class DesktopHostTest : public testing::Test {
protected:
    // The order matters: members are built from top to bottom and destroyed in reverse, and the
    // later ones are built from the earlier ones or need the app.
    HostSetup setup;
    App app;
    Desktop desktop { setup };
    DesktopHost host { setup, desktop };
    Listener& listener = SceneObject::Create("listener").AddComponent<Listener>();

    using Events = std::vector<std::string>;

    // What arrives within two seconds, and nothing of it at once.
    Events Arriving()
    {
        // An event delivered within the call itself would already be here.
        EXPECT_EQ(listener.Events, Events());
        app.Step(2);
        return std::exchange(listener.Events, {});
    }
    Events Ask(const std::string& method, const NativeHost::Arguments& arguments = {})
    {
        host.Call(method, arguments);
        return Arriving();
    }
    // Lets the host send its first events and drops them, so that a test sees only what it caused
    // itself.
    void Start()
    {
        Ask("initPlugin", { "listener" });
        listener.Events.clear();
    }
};

// The data is itself JSON but travels as a string within JSON, so its quotes and backslashes get a
// backslash in front: {"tag":"1"} becomes {\"tag\":\"1\"}.
std::string Event(const std::string& type, const std::string& data)
{
    std::string escaped;
    for (const char letter : data) {
        if (letter == '"' || letter == '\\')
            escaped += '\\';
        escaped += letter;
    }
    return R"({"type":")" + type + R"(","data":")" + escaped + "\"}";
}
std::string Network(const std::string& type)
{
    return Event("device_change_conn_state", R"({"type":")" + type + "\"}");
}
std::string Alert(const std::string& tag, const std::string& caption)
{
    return Event("ui_select_alert", R"({"tag":")" + tag + R"(","caption":")" + caption + "\"}");
}
std::string Billing(const std::string& data) { return Event("billing_in_app_billing_response", data); }

TEST_F(DesktopHostTest, KeepsEventsUntilSomebodyListens)
{
    setup.Locale = "ko_KR";
    setup.StartLink = "pelnargames-poker://open/table?data=a%20b&x=1#top";
    // Nobody has been named as the listener yet, so the answer is held back. It comes after
    // initPlugin, behind the network state and before the start link.
    EXPECT_EQ(Ask("getSystemLanguage"), Events());
    const Events first = Ask("initPlugin", { "listener" });
    // The query keeps its %20 undecoded, and the path "/table" is found only in the source.
    EXPECT_EQ(first,
        (Events { Network("wifi"),
            Event("device_get_system_language", R"({"language":"ko","script":"","country":"KR"})"),
            Event("main_deeplink_response",
                R"({"scheme":"pelnargames-poker","host":"open","query":"data=a%20b&x=1","fragment":"top",)"
                R"("source":"pelnargames-poker://open/table?data=a%20b&x=1#top"})") }));
}

TEST_F(DesktopHostTest, ReportsTheNetworkOnlyWhenItChanges)
{
    Start();
    // The host starts with wifi, so this is no change and stays silent.
    host.SetNetwork("wifi");
    EXPECT_EQ(Arriving(), Events());
    host.SetNetwork("none");
    host.SetNetwork("mobile");
    host.SetNetwork("mobile");
    // Three calls but two events: the repeated "mobile" is dropped, while the short "none" in
    // between isn't skipped.
    EXPECT_EQ(Arriving(), (Events { Network("none"), Network("mobile") }));
}

TEST_F(DesktopHostTest, NamesTheLanguage)
{
    Start();
    // Each row holds the locale and the expected language, script and country. What follows a dot
    // or an @ is cut off, and locales that name no language count as English.
    const std::vector<std::array<std::string, 4>> cases {
        { "ko_KR", "ko", "", "KR" },
        { "zh_Hant_TW", "zh", "Hant", "TW" },
        { "en_GB.UTF-8", "en", "", "GB" },
        { "sr_RS@latin", "sr", "", "RS" },
        { "ja", "ja", "", "" },
        { "C.UTF-8", "en", "", "" },
        { "POSIX", "en", "", "" },
        { "", "en", "", "" },
    };
    for (const auto& [locale, language, script, country] : cases) {
        // Changed after the host was built, so the locale must be read anew for each question.
        setup.Locale = locale;
        const std::string data =
            R"({"language":")" + language + R"(","script":")" + script + R"(","country":")" + country + "\"}";
        EXPECT_EQ(Ask("getSystemLanguage"), Events { Event("device_get_system_language", data) }) << locale;
    }
}

TEST_F(DesktopHostTest, AnswersEachAlertOnce)
{
    Start();
    // One answer for three alerts. The first takes "Yes"; the second finds none left and is
    // answered with "No"; the third has no such button and reports an empty caption.
    host.Script.Alerts = { "Yes" };
    host.Call("openAlert", { 1, "Error", "Retry?", "Yes", "No", "" });
    host.Call("openAlert", { 1, "Error", "Retry?", "Yes", "No", "" }); // as if closed
    host.Call("openAlert", { 2, "Error", "Update", "OK", "", "" });
    EXPECT_EQ(Arriving(), (Events { Alert("1", "Yes"), Alert("1", "No"), Alert("2", "") }));
    ASSERT_EQ(host.Alerts().size(), 3u);
    EXPECT_EQ(host.Alerts()[2].Message, "Update");
    // Empty captions make no button.
    EXPECT_EQ(host.Alerts()[2].Buttons, std::vector<std::string> { "OK" });
}

TEST_F(DesktopHostTest, EndsEachPurchase)
{
    Start();
    // The product list is JSON text within the data, which is text within the event, so its quotes
    // are escaped once here and once more by Event().
    EXPECT_EQ(Ask("getProductInfoList", { "chips_1" }),
        Events { Billing(R"({"type":"inAppBillingProductList","products":"[{\"productId\":\"chips_1\"}]"})") });

    // Each purchase takes one answer from the front; the fourth finds none and ends as cancelled.
    host.Script.Purchases = { PurchaseAnswer::Buy, PurchaseAnswer::Fail, PurchaseAnswer::Cancel };
    // Written with its quotes already escaped, because the receipt is a string within the billing
    // data.
    const std::string receipt = R"({\"productId\":\"chips_1\",\"developerPayload\":\"a|b\",\"purchaseState\":\"0\"})";
    const std::string cancelled = Billing(R"({"type":"inAppBillingCanceled"})");
    // Only the last bar separates the product: "a|b|chips_1" is chips_1 with the payload "a|b".
    EXPECT_EQ(Ask("buyProduct", { "a|b|chips_1" }),
        Events { Billing(R"({"type":"inAppBillingBuySuccess","productId":"chips_1","payLoad":"a|b",)"
                         R"("signature":"test store","purchaseData":")"
            + receipt + "\"}") });
    EXPECT_EQ(Ask("buyProduct", { "a|chips_1" }),
        Events { Billing(R"({"type":"inAppBillingFailure","errMsg":"The test store refused"})") });
    EXPECT_EQ(Ask("buyProduct", { "a|chips_1" }), Events { cancelled });
    EXPECT_EQ(Ask("buyProduct", { "a|chips_1" }), Events { cancelled }) << "nobody is there to buy";
}

TEST_F(DesktopHostTest, IsSilentWhereNothingWasChosen)
{
    Start();
    EXPECT_EQ(Ask("openPhotoLibrary", { false }), Events());
    EXPECT_EQ(Ask("registerPush", { "project", 0 }), Events());
    // These are accepted without an exception but have no event as their answer.
    for (const char* method : { "hideSystemUI", "openPopupMenu", "consumeProduct", "trackADN" })
        EXPECT_EQ(Ask(method), Events()) << method;

    // One entry per request: the empty one stands for a user who chose nothing and gives no event,
    // the second gives the path.
    host.Script.Photos = { "", "/tmp/my face.png" };
    host.Script.PushToken = "token";
    EXPECT_EQ(Ask("openPhotoLibrary", { true }), Events());
    EXPECT_EQ(
        Ask("openPhotoLibrary", { false }), Events { Event("photo_select_photo", R"({"url":"/tmp/my face.png"})") });
    EXPECT_EQ(
        Ask("registerPush", { "project", 0 }), Events { Event("push_register_response", R"({"regid":"token"})") });
}

TEST_F(DesktopHostTest, RefusesWhatAPhoneWouldRefuse)
{
    // A name in the wrong case, a number in place of text and a missing argument each throw from
    // the call itself, not in a later frame.
    EXPECT_THROW(host.Call("openalert"), std::invalid_argument);
    EXPECT_THROW(host.Call("buyProduct", { 3 }), std::invalid_argument);
    EXPECT_THROW(host.Call("initPlugin"), std::invalid_argument);

    host.Call("copyStringToClipboard", { "copied" });
    // Needs no frame: the text is on the clipboard when the call returns.
    EXPECT_EQ(desktop.Clipboard(), "copied");
}
} // namespace
