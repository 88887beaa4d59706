#include "client/device/DeepLinkFlusher.h"

#include "base/plugin/NativePluginManager.h"
#include "client/GameClient.h"
#include "client/login/GameLogin.h"
#include "engine/basics/Text.h"
#include "protocol/ServiceMessages.h"

static constexpr size_t kLongestValue = 4096;

void DeepLinkFlusher::OnCreated()
{
    Component::OnCreated();
    NativePluginManager::Instance()->AddNativePluginHandler(NativePluginEventType::MainDeeplinkResponse, this);
    GameClient::Instance()->gameLogin()->onLogin.Add(this, &DeepLinkFlusher::FlushDeepLinkData);
}

// A value that contains "=" is dropped, and so is an empty one.
void DeepLinkFlusher::OnNativePluginEvent(const std::string&, const NativePluginData& data)
{
    const auto scheme = data.find("scheme"), query = data.find("query");
    if (scheme == data.end() || scheme->second != "pelnargames-poker" || query == data.end())
        return;
    for (const std::string_view piece : SplitDroppingEmpty(query->second, "&")) {
        const auto parts = SplitDroppingEmpty(piece, "=");
        if (parts.size() == 2 && parts[1].size() <= kLongestValue) // any web page can open a link
            ReserveDeepLinkData(ToLower(Trim(parts[0])), std::string(Trim(parts[1])));
    }
    StartRoutine(FlushSoon());
}

// A link brings the player back into the game, whose session may have ended meanwhile. By the next frame that is known.
Routine DeepLinkFlusher::FlushSoon()
{
    co_await NextFrame();
    FlushDeepLinkData();
}

void DeepLinkFlusher::ReserveDeepLinkData(const std::string& key, const std::string& value)
{
    _deepLinkDatas.emplace_back(key, value);
}

void DeepLinkFlusher::FlushDeepLinkData()
{
    if (!GameClient::Instance()->gameLogin()->IsLoggedIn())
        return;
    for (const auto& [key, value] : std::exchange(_deepLinkDatas, {})) {
        if (key == "data")
            GameClient::Instance()->SendPacket(Request::DeepLink { .Data = value });
    }
}
