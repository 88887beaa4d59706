#pragma once
#include "base/plugin/INativePluginEventHandler.h"
#include "base/shared/SingletonComponent.h"

// Registers the device for push messages, which the host does, and hands on the token with which they are sent.
class PushTokenGenerator : public SingletonComponent<PushTokenGenerator>, public INativePluginEventHandler {
public:
    std::string androidProjectNumber;
    Delegate<std::string> OnGenerated; // with the token, a secret
    void RegisterPushToken();

    void OnNativePluginEvent(const std::string& eventType, const NativePluginData& data) override;

private:
    void OnCreated() override;
};
