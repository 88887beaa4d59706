/*
 * Tests the bridge between the game and its native host. Calls go out through manager.plugin, and
 * answers return later as JSON events, which the manager logs, parses and passes to the handlers
 * registered for their type. The tests use a handler that writes down what it receives, and
 * compare that with the lines taken from onLog. OnEventCallback delivers at once, whereas events
 * raised by the host need a Step.
 */
#include "base/plugin/FakePluginInterface.h"
#include "base/plugin/NativePluginManager.h"
#include "tests/GameTest.h"

namespace {
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Records its events as text. Through Then a test can act in the middle of a delivery.
struct Handler : Component, INativePluginEventHandler {
    std::vector<std::string> Seen;
    std::function<void()> Then;
    void OnNativePluginEvent(const std::string& type, const NativePluginData& data) override
    {
        std::string text = type;
        // Pairs come in the order of their names, whatever the order in the JSON: n, b, t arrives
        // as "x b=true n=1.5 t=a".
        for (const auto& [name, value] : data)
            text += " " + name + "=" + value;
        // Noted before Then runs, so the event counts even if Then throws.
        Seen.push_back(text);
        if (Then)
            Then();
    }
};

class NativePluginTest : public GameTest {
protected:
    NativePluginManager& manager = *NativePluginManager::Instance();
    std::vector<std::string> lines;

    NativePluginTest()
    {
        manager.onLog.Add([this](const std::string& line, bool) { lines.push_back(line); });
        manager.Init();
        Step(0.1f);
        // Drops what the start itself logged, so that a test sees its own lines.
        lines.clear();
    }
    // The scene object owns the handler. The manager gets a plain pointer to it.
    Handler& Add(const std::string& type)
    {
        Handler& handler = SceneObject::Create().AddComponent<Handler>();
        manager.AddNativePluginHandler(type, &handler);
        return handler;
    }
};

TEST_F(NativePluginTest, CallsReachTheHostAndAnswersTheHandlers)
{
    Handler& alerts = Add(NativePluginEventType::UISelectAlert);
    Handler& language = Add(NativePluginEventType::DeviceGetSystemLanguage);
    // Decides in advance which button the host's alert will report as pressed.
    host.Script.Alerts = { "Send" };
    manager.plugin->OpenAlert(NativePluginTag::BugReportConfirm, "Report", "Send it?", "Send", "", "");
    manager.plugin->GetSystemLanguage();
    EXPECT_THAT(alerts.Seen, IsEmpty()); // never inside the call
    Step(0.2f);
    // The tag given to OpenAlert comes back with the answer, as a number, so that a handler can
    // tell which alert was answered.
    EXPECT_THAT(alerts.Seen, ElementsAre("ui_select_alert caption=Send tag=3"));
    EXPECT_THAT(language.Seen, ElementsAre("device_get_system_language country= language=en script="));

    std::vector<NativeHost::Argument> bought;
    host.Replace("buyProduct", [&](const NativeHost::Arguments& arguments) { bought = arguments; });
    manager.plugin->BuyProduct("for me", "chips_1");
    // Both arguments reach the host as one string, joined by "|".
    EXPECT_THAT(bought, ElementsAre(NativeHost::Argument(std::string("for me|chips_1"))));
}

TEST_F(NativePluginTest, MalformedEventsAreDropped)
{
    // An event needs exactly two members, type and data, and data must be a string that itself
    // contains a JSON object. An empty Error means that just the beginning of the message is
    // compared.
    const struct {
        const char *Event, *Error;
    } cases[] = {
        { "no json", "" },
        { "[1,2]", "" },
        { R"({"type":"x","data":"{}","more":1})", "event callback param array size must be two" },
        { R"({"type":"x","other":"{}"})", "" },
        { R"({"type":null,"data":"{}"})", "" },
        { R"({"type":"x","data":{"type":"wifi"}})", "" },
        { R"({"type":"x","data":"[]"})", "" },
        { R"({"type":"x","data":"{\"a\":null}"})", "" },
    };
    const Handler& handler = Add("x");
    for (const auto& one : cases) {
        manager.OnEventCallback(one.Event);
        // exchange empties the lines for the next case. Each case must log exactly two: the event
        // as received and the error.
        EXPECT_THAT(std::exchange(lines, {}),
            ElementsAre(std::string("[NativePlugin] OnEventCallback: ") + one.Event,
                HasSubstr(std::string("an error occurred in OnEventCallback: ") + one.Error)));
    }
    EXPECT_THAT(handler.Seen, IsEmpty());
    // Numbers and booleans inside data are accepted and passed on as text, unlike null and arrays.
    manager.OnEventCallback(R"({"type":"x","data":"{\"n\":1.5,\"b\":true,\"t\":\"a\"}"})");
    EXPECT_THAT(handler.Seen, ElementsAre("x b=true n=1.5 t=a"));
}

TEST_F(NativePluginTest, SecretsStayOutOfTheLog)
{
    host.RaiseEvent("push_register_response", { { "regid", "secret" } });
    host.RaiseEvent("billing_in_app_billing_response", { { "signature", "secret" } });
    Step(0.1f);
    // For these types the line ends after the type, while other events are logged whole.
    EXPECT_THAT(lines,
        ElementsAre("[NativePlugin] OnEventCallback: push_register_response",
            "[NativePlugin] OnEventCallback: billing_in_app_billing_response"));
}

TEST_F(NativePluginTest, HandlersMayComeAndGoMeanwhile)
{
    Handler &first = Add("x"), &second = Add("x"), &third = Add("x");
    Handler* late = nullptr;
    // Does everything at once that could upset a delivery under way: it removes itself, destroys
    // the next handler, adds a new one and throws.
    first.Then = [&] {
        manager.RemoveNativePluginHandler("x", &first);
        second.Destroy();
        late = &Add("x");
        throw std::runtime_error("broken handler");
    };
    manager.OnEventCallback(R"({"type":"x","data":"{}"})");
    EXPECT_EQ(third.Seen.size(), 1u); // nobody is skipped
    // A handler added during the delivery still gets the same event.
    EXPECT_EQ(late->Seen.size(), 1u);
    EXPECT_EQ(TakeExceptions().size(), 1u);
    // Lets the destruction finish before the next event.
    Step(0.1f);
    manager.OnEventCallback(R"({"type":"x","data":"{}"})");
    EXPECT_EQ(first.Seen.size(), 1u);
    EXPECT_EQ(third.Seen.size(), 2u);

    // Twice registered is twice called.
    manager.AddNativePluginHandler("x", &third);
    manager.OnEventCallback(R"({"type":"x","data":"{}"})");
    // Two registrations add two calls to the two so far. Removing takes away one registration, so
    // the next event brings the count to 5 and not 6.
    EXPECT_EQ(third.Seen.size(), 4u);
    manager.RemoveNativePluginHandler("x", &third);
    manager.OnEventCallback(R"({"type":"x","data":"{}"})");
    EXPECT_EQ(third.Seen.size(), 5u);
}
} // namespace
