/*
 * Subscribes to the host's push answer on creation, asks for the registration in
 * RegisterPushToken(), and calls OnGenerated when the answer holds a "regid"; without a plugin
 * nothing is asked, and without a "regid" nothing is handed on.
 */
#include "client/device/PushTokenGenerator.h"

#include "base/plugin/NativePluginManager.h"

void PushTokenGenerator::OnCreated()
{
    SingletonComponent::OnCreated();
    NativePluginManager::Instance()->AddNativePluginHandler(NativePluginEventType::PushRegisterResponse, this);
}

void PushTokenGenerator::RegisterPushToken()
{
    if (INativePlugin* const host = NativePluginManager::Instance()->plugin.Get())
        host->RegisterPush(androidProjectNumber, 0);
}

void PushTokenGenerator::OnNativePluginEvent(const std::string&, const NativePluginData& data)
{
    if (const auto token = data.find("regid"); token != data.end())
        OnGenerated(token->second);
}
