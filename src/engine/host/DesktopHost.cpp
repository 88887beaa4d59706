/*
 * Answers calls made by name with events, in place of a phone's services. Call looks for a
 * replacement first, then in the table of methods, where the arguments are checked before the
 * member function runs. Answers go to RaiseEvent, which writes them as JSON and leaves them to
 * _later; Deliver then hands them to the scene object, or keeps them until InitPlugin has named
 * one. Alerts, photos and purchases use up the answers in Script first and turn to the desktop or
 * the file chooser when none is left.
 */
#include "engine/host/DesktopHost.h"

#include <stdexcept>

#include "engine/basics/Log.h"
#include "engine/basics/Text.h"
#include "engine/codec/JsonValue.h"
#include "engine/core/App.h"
#include "engine/device/Desktop.h"
#include "engine/device/HostSetup.h"
#include "engine/host/FileChooser.h"

static constexpr double kSecondsBetweenLooks = 0.1;

// Takes the answer out for good, so the next request gets the one after it.
template <class T> static std::optional<T> TakeFirst(std::deque<T>& answers)
{
    if (answers.empty())
        return std::nullopt;
    T first = std::move(answers.front());
    answers.pop_front();
    return first;
}

static std::string WriteObject(const DesktopHost::Members& members)
{
    JsonValue object(JsonValue::Object {});
    for (const auto& [name, value] : members)
        object.Set(name, value);
    return object.Write();
}

// --- calls by name

struct DesktopHost::Methods {
    using Method = std::function<void(DesktopHost&, const Arguments&)>;

    // Reads the expected types P off the member function's signature. Each must be one of the
    // types in Argument, taken by value: a parameter like const std::string& wouldn't compile with
    // holds_alternative.
    template <class... P> static Method Bind(void (DesktopHost::*method)(P...))
    {
        return [method](DesktopHost& host, const Arguments& arguments) {
            CallWith(host, method, arguments, std::index_sequence_for<P...>());
        };
    }
    template <class... P, size_t... I>
    static void CallWith(
        DesktopHost& host, void (DesktopHost::*method)(P...), const Arguments& arguments, std::index_sequence<I...>)
    {
        // The count comes first, so that no index runs past the end. Types must match exactly,
        // nothing is converted: for (std::string, int32_t) the values {"a", 1} pass, while {"a",
        // true} throws.
        if (arguments.size() != sizeof...(P) || !(std::holds_alternative<P>(arguments[I]) && ...))
            throw std::invalid_argument("the host's method takes other values");
        (host.*method)(std::get<P>(arguments[I])...);
    }
    // Means nothing on a desktop.
    static void Ignore(DesktopHost&, const Arguments&) { }

    static const std::map<std::string_view, Method> All;
};

const std::map<std::string_view, DesktopHost::Methods::Method> DesktopHost::Methods::All {
    { "initPlugin", Bind(&DesktopHost::InitPlugin) },
    { "hideSystemUI", Ignore },
    { "copyStringToClipboard", Bind(&DesktopHost::CopyStringToClipboard) },
    { "getSystemLanguage", Bind(&DesktopHost::GetSystemLanguage) },
    { "openPopupMenu", Ignore },
    { "openAlert", Bind(&DesktopHost::OpenAlert) },
    { "openPhotoLibrary", Bind(&DesktopHost::OpenPhotoLibrary) },
    { "getProductInfoList", Bind(&DesktopHost::GetProductInfoList) },
    { "buyProduct", Bind(&DesktopHost::BuyProduct) },
    { "consumeProduct", Ignore },
    { "registerPush", Bind(&DesktopHost::RegisterPush) },
    { "trackADN", Ignore },
};

DesktopHost::DesktopHost(const HostSetup& setup, Desktop& desktop)
    : Script(setup.Scripts["host"])
    , _setup(setup)
    , _desktop(desktop)
    , _network(setup)
{
    _network.OnChange.Add([this] { ReportNetwork(); });
}

// Defined here because the header only declares FileChooser, and unique_ptr needs the whole type
// to delete it.
DesktopHost::~DesktopHost() = default;

void DesktopHost::Call(std::string_view method, const Arguments& arguments)
{
    // A replacement wins over the table and may have a name that the table lacks. It gets the
    // arguments unchecked.
    if (const auto replaced = _replaced.find(method); replaced != _replaced.end())
        return replaced->second(arguments);
    const auto found = Methods::All.find(method);
    if (found == Methods::All.end())
        throw std::invalid_argument("the host has no method \"" + std::string(method) + "\"");
    found->second(*this, arguments);
}

void DesktopHost::Replace(const std::string& method, std::function<void(const Arguments&)> call)
{
    _replaced[method] = std::move(call);
}

// --- events

void DesktopHost::RaiseEvent(const std::string& type, const Members& data)
{
    // The data is a JSON text inside the JSON text, so the receiver has to parse twice.
    const std::string event = WriteObject({ { "type", type }, { "data", WriteObject(data) } });
    _later.Add([this, event] { Deliver(event); });
}

void DesktopHost::Deliver(const std::string& event)
{
    // When a listener is named but FindObject doesn't find it, the event is dropped, not kept.
    if (_listener.empty())
        _kept.push_back(event);
    else if (SceneObject* listener = App::Get().FindObject(_listener))
        listener->Call("OnEventCallback", event);
}

void DesktopHost::InitPlugin(std::string objectName)
{
    _listener = std::move(objectName);
    // With the last report forgotten, the network counts as changed, so each call of this method
    // reports it afresh.
    _reportedNetwork.clear();
    ReportNetwork();
    // The exchange empties _kept, so a second call doesn't send these again. They are queued after
    // the network report and before the start link.
    for (const std::string& event : std::exchange(_kept, {}))
        _later.Add([this, event] { Deliver(event); });
    ReportStartLink();
}

// A cable is as good as a wireless network.
void DesktopHost::ReportNetwork()
{
    const std::string type = Script.Network.value_or(_network.IsConnected() ? "wifi" : "none");
    // Any report but the first one makes the client log in anew.
    if (!_listener.empty() && std::exchange(_reportedNetwork, type) != type)
        RaiseEvent("device_change_conn_state", { { "type", type } });
}

void DesktopHost::SetNetwork(std::string type)
{
    Script.Network = std::move(type);
    ReportNetwork();
}

// "scheme://host/path?query#fragment", nothing decoded.
void DesktopHost::ReportStartLink()
{
    const std::string_view link = _setup.StartLink;
    // The link is reported once per host, however often InitPlugin is called.
    if (link.empty() || std::exchange(_isLinkReported, true))
        return;
    // Leaves in text what stands before the separator and returns what follows it. Without a
    // separator text stays whole and the result is empty.
    const auto cut = [](std::string_view& text, std::string_view separator) {
        const size_t place = text.find(separator);
        const std::string_view after = place == text.npos ? "" : text.substr(place + separator.size());
        text = text.substr(0, place);
        return std::string(after);
    };
    std::string_view rest = link;
    const std::string fragment = cut(rest, "#");
    const std::string query = cut(rest, "?");
    const std::string hostAndPath = cut(rest, "://");
    RaiseEvent("main_deeplink_response",
        { { "scheme", std::string(rest) }, { "host", hostAndPath.substr(0, hostAndPath.find('/')) }, { "query", query },
            { "fragment", fragment }, { "source", std::string(link) } });
}

// --- device

// The locale is named as "ko_KR", "zh_Hant_TW" or "en_GB.UTF-8".
void DesktopHost::GetSystemLanguage()
{
    const std::string_view locale = _setup.Locale;
    std::string language = "en", script, country;
    const auto parts = SplitKeepingEmpty(locale.substr(0, locale.find_first_of(".@")), "_");
    if (parts[0].size() == 2 || parts[0].size() == 3) { // "C" and "POSIX" name none
        language = ToLower(parts[0]);
        // A part of four characters is the script, one of another length the country: "zh_Hant_TW"
        // gives "Hant" and "TW", "ko_KR" only "KR".
        for (size_t i = 1; i < parts.size(); ++i)
            (parts[i].size() == 4 ? script : country) = parts[i];
    }
    RaiseEvent(
        "device_get_system_language", { { "language", language }, { "script", script }, { "country", country } });
}

void DesktopHost::CopyStringToClipboard(std::string text) { _desktop.SetClipboard(text); }

void DesktopHost::RegisterPush(std::string, int32_t)
{
    if (Script.PushToken)
        RaiseEvent("push_register_response", { { "regid", *Script.PushToken } });
}

// --- alerts

void DesktopHost::OpenAlert(
    int32_t tag, std::string title, std::string message, std::string yes, std::string no, std::string cancel)
{
    Alert alert { tag, std::move(title), std::move(message), {} };
    // An empty caption makes no button, so indices count only the others: "OK", "" and "Back" give
    // two buttons, and index 1 is "Back".
    for (std::string* caption : { &yes, &no, &cancel }) {
        if (!caption->empty())
            alert.Buttons.push_back(std::move(*caption));
    }
    _alerts.push_back(std::move(alert));
    // Only the first of several open alerts starts the chain; AnswerNextAlert carries it on to the
    // others.
    if (++_unanswered == 1)
        _later.Add([this] { AnswerNextAlert(); });
}

// One at a time: the next alert opens after the app has got this one's answer. Closing the window is the last of
// several buttons, but never the only one: that may open the browser.
void DesktopHost::AnswerNextAlert()
{
    // Counted from the end: with five alerts so far and two unanswered, this is the fourth. It is
    // a copy, so it stays valid even if _alerts grows.
    const Alert alert = *(_alerts.end() - _unanswered);
    std::optional<std::string> caption = TakeFirst(Script.Alerts);
    if (!caption) {
        const auto chosen = _desktop.Ask(alert.Title, alert.Message, alert.Buttons);
        if (chosen)
            caption = alert.Buttons.at(*chosen);
        else
            caption = alert.Buttons.size() > 1 ? alert.Buttons.back() : "";
    }
    RaiseEvent("ui_select_alert", { { "tag", std::to_string(alert.Tag) }, { "caption", *caption } });
    // Counted down only after the answer: an alert opened while this one is still being asked
    // finds the count above zero and starts no second chain.
    if (--_unanswered > 0)
        _later.Add([this] { AnswerNextAlert(); });
}

// --- pictures

// A desktop has files in place of a camera.
void DesktopHost::OpenPhotoLibrary(bool)
{
    if (const auto photo = TakeFirst(Script.Photos)) {
        if (!photo->empty())
            RaiseEvent("photo_select_photo", { { "url", *photo } });
        return;
    }
    // One window at a time: a request made while one is open is dropped.
    if (_chooser || !_desktop.HasDisplay())
        return;
    // If the chooser's constructor throws, _chooser stays empty and a later request may try again.
    try {
        _chooser = std::make_unique<FileChooser>();
        LookForPhoto();
    } catch (const std::exception& error) {
        EngineLog::Warn(error.what());
    }
}

void DesktopHost::LookForPhoto()
{
    // The window is a process of its own, so this looks again after a tenth of a second instead of
    // holding up the game.
    const auto photo = _chooser->Result();
    if (!photo) {
        _later.Add([this] { LookForPhoto(); }, kSecondsBetweenLooks);
        return;
    }
    // Gone before the event is raised, so that the next request can open a new window.
    _chooser.reset();
    if (!photo->empty())
        RaiseEvent("photo_select_photo", { { "url", *photo } });
}

// --- store

static constexpr char kBilling[] = "billing_in_app_billing_response";

void DesktopHost::GetProductInfoList(std::string product)
{
    // The product asked for comes back as a list of one, such as [{"productId":"gem"}], with no
    // look at whether it exists.
    const std::string list = "[" + WriteObject({ { "productId", product } }) + "]";
    RaiseEvent(kBilling, { { "type", "inAppBillingProductList" }, { "products", list } });
}

// Products have no bar in their names, payloads may.
void DesktopHost::BuyProduct(std::string payloadAndProduct)
{
    // The last bar parts them: "a|b|gem" gives the payload "a|b" and the product "gem".
    const size_t bar = payloadAndProduct.rfind('|');
    const std::string payload = bar == std::string::npos ? "" : payloadAndProduct.substr(0, bar);
    // Without a bar, npos + 1 wraps round to 0.
    const std::string product = payloadAndProduct.substr(bar + 1); // all of it without a bar
    _later.Add([this, product, payload] { AnswerPurchase(product, payload); });
}

// Whoever buys waits without a time limit: each purchase ends in one of the three ways.
void DesktopHost::AnswerPurchase(const std::string& product, const std::string& payload)
{
    std::optional<PurchaseAnswer> answer = TakeFirst(Script.Purchases);
    if (!answer) {
        const auto chosen =
            _desktop.Ask("Test store", "Buy \"" + product + "\"? Nothing is charged.", { "Buy", "Fail", "Cancel" });
        // In the order of the buttons above, which isn't that of the enum. A closed window counts
        // as index 2, Cancel.
        constexpr PurchaseAnswer answers[] = { PurchaseAnswer::Buy, PurchaseAnswer::Fail, PurchaseAnswer::Cancel };
        answer = answers[chosen.value_or(2)];
    }
    switch (*answer) {
    case PurchaseAnswer::Buy: {
        // A receipt that only a test server takes.
        const std::string receipt =
            WriteObject({ { "productId", product }, { "developerPayload", payload }, { "purchaseState", "0" } });
        RaiseEvent(kBilling,
            { { "type", "inAppBillingBuySuccess" }, { "productId", product }, { "payLoad", payload },
                { "signature", "test store" }, { "purchaseData", receipt } });
        break;
    }
    case PurchaseAnswer::Cancel:
        RaiseEvent(kBilling, { { "type", "inAppBillingCanceled" } });
        break;
    case PurchaseAnswer::Fail:
        RaiseEvent(kBilling, { { "type", "inAppBillingFailure" }, { "errMsg", "The test store refused" } });
        break;
    }
}
