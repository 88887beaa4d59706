/*
 * Turns the JSON text sent by the host into calls of the handlers registered for its type.
 * OnEventCallback logs the text, has ReadEvent split it into a type and a flat map of strings, and
 * passes both to HandOn, which walks the list for that type. Text that ReadEvent refuses is logged
 * and dropped. HandOn and RemoveNativePluginHandler share _handingOn, so that handlers can be
 * removed while an event is being handed on.
 */
#include "base/plugin/NativePluginManager.h"

#include <algorithm>
#include <stdexcept>

#include "base/plugin/AndroidNativePlugin.h"
#include "engine/codec/JsonValue.h"
#include "engine/core/ComponentInfo.h"

void NativePluginManager::Describe(ComponentInfo& info)
{
    info.Handler("OnEventCallback", &NativePluginManager::OnEventCallback);
    info.Handler("OnDebugLog", &NativePluginManager::OnDebugLog);
}

void NativePluginManager::OnCreated()
{
    SingletonComponent::OnCreated();
    plugin = &Object().AddComponent<AndroidNativePlugin>();
}

// True without a plugin as well, so a caller must still test plugin before using it.
bool NativePluginManager::Init() { return !plugin || plugin->Init(Object()); }

void NativePluginManager::AddNativePluginHandler(const std::string& type, INativePluginEventHandler* handler)
{
    _nativePluginListener[type].push_back(handler);
}

void NativePluginManager::RemoveNativePluginHandler(const std::string& type, INativePluginEventHandler* handler)
{
    auto& handlers = _nativePluginListener[type];
    // Takes the first match only: a handler registered twice needs two removals.
    const auto found = std::find(handlers.begin(), handlers.end(), Ref(handler));
    if (found == handlers.end())
        return;
    // Erasing under a running HandOn would shift the rest: with A, B, C and A removing itself at
    // index 0, B would move to 0 and the loop would go on with C.
    if (_handingOn > 0)
        *found = nullptr;
    else
        handlers.erase(found);
}

// Push tokens and receipts are secrets.
static std::string Loggable(const std::string& jsonData)
{
    for (const std::string& type :
        { NativePluginEventType::PushRegisterResponse, NativePluginEventType::BillingInAppBillingResponse }) {
        if (jsonData.find(type) != jsonData.npos)
            return type;
    }
    return jsonData;
}

static std::pair<std::string, NativePluginData> ReadEvent(const std::string& jsonData)
{
    const auto event = JsonValue::Parse(jsonData);
    if (!event || !event->AsObject())
        throw std::invalid_argument("the event holds no JSON object");
    if (event->Count() != 2)
        throw std::invalid_argument("event callback param array size must be two");
    const JsonValue &type = (*event)["type"], &data = (*event)["data"];
    // The data is JSON text inside a JSON string, hence the second parse.
    const auto inner = data.AsString() ? JsonValue::Parse(*data.AsString()) : std::nullopt;
    if (type.IsNull() || !inner || !inner->AsObject())
        throw std::invalid_argument("the event has no type, or its data is no text of a JSON object");
    NativePluginData members;
    for (const auto& [name, value] : *inner->AsObject()) {
        if (value.IsNull())
            throw std::invalid_argument("the event's \"" + name + "\" is null");
        members[name] = value.Text();
    }
    return { type.Text(), std::move(members) };
}

void NativePluginManager::OnEventCallback(const std::string& jsonData)
{
    onLog("[NativePlugin] OnEventCallback: " + Loggable(jsonData), false);
    try {
        const auto [type, data] = ReadEvent(jsonData);
        HandOn(type, data);
    } catch (const std::exception& error) {
        onLog(std::string("an error occurred in OnEventCallback: ") + error.what(), false);
    }
}

// Whoever registers meanwhile is called, too.
void NativePluginManager::HandOn(const std::string& type, const NativePluginData& data)
{
    const auto found = _nativePluginListener.find(type);
    if (found == _nativePluginListener.end())
        return;
    auto& handlers = found->second;
    ++_handingOn;
    // Index and size are read anew each turn, since a handler that registers another may make the
    // vector move its elements.
    for (size_t i = 0; i < handlers.size(); ++i) {
        try {
            if (INativePluginEventHandler* const handler = handlers[i].Get())
                handler->OnNativePluginEvent(type, data);
        } catch (...) {
            ReportCurrentException();
        }
    }
    // A handler may cause a further event, which takes the count to 2; emptied places go only when
    // the outermost call ends.
    if (--_handingOn == 0)
        std::erase_if(handlers, [](const auto& handler) { return !handler; });
}
