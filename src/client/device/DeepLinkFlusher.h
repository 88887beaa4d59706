#pragma once
#include <vector>

#include "base/plugin/INativePluginEventHandler.h"
#include "engine/core/Component.h"

// Collects what the links say that open the app, as "pelnargames-poker://open?data=gift7", and tells the game server
// once the player is logged in. Stands on the root manager's object from the very beginning.
class DeepLinkFlusher : public Component, public INativePluginEventHandler {
public:
    void OnNativePluginEvent(const std::string& eventType, const NativePluginData& data) override;
    void ReserveDeepLinkData(const std::string& key, const std::string& value);
    void FlushDeepLinkData(); // does nothing before the login

private:
    void OnCreated() override;
    Routine FlushSoon();

    std::vector<std::pair<std::string, std::string>> _deepLinkDatas; // names and values, as they came
};
