/*
 * Ties a store component to the host's plugin events from its creation to its destruction, and
 * hands each event that has a "type" member to the subclass; events without one are ignored
 * silently.
 */
#include "shop/IBillingStore.h"

#include "base/log/LogWriter.h"
#include "base/plugin/NativePluginManager.h"

void IBillingStore::OnCreated()
{
    Component::OnCreated();
    NativePluginManager::Instance()->AddNativePluginHandler(NativePluginEventType::BillingInAppBillingResponse, this);
}

void IBillingStore::OnDestroyed()
{
    Component::OnDestroyed();
    // Unlike OnCreated, this allows for a manager that is gone already.
    if (NativePluginManager* const host = NativePluginManager::Instance())
        host->RemoveNativePluginHandler(NativePluginEventType::BillingInAppBillingResponse, this);
}

void IBillingStore::OnNativePluginEvent(const std::string&, const NativePluginData& data)
{
    const auto type = data.find("type");
    if (type == data.end())
        return;
    try {
        OnNativeBillingResponse(type->second, data);
    } catch (const std::out_of_range&) {
        LogWriter::WriteErrorAll("[Shop] The store's event lacks a member. type: {}", type->second);
    }
}
