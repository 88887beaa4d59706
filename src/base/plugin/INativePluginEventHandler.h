#pragma once
#include <map>
#include <string>

using NativePluginData = std::map<std::string, std::string>;

// A component that receives the host's events of the types for which it is registered.
class INativePluginEventHandler {
public:
    virtual ~INativePluginEventHandler() = default;
    virtual void OnNativePluginEvent(const std::string& eventType, const NativePluginData& data) = 0;
};

// The types of events, with the members of their data.
namespace NativePluginEventType {
inline const std::string DeviceChangeConnState = "device_change_conn_state"; // type: mobile, wifi or none
inline const std::string DeviceGetSystemLanguage = "device_get_system_language"; // language, script, country
inline const std::string UISelectPopupMenu = "ui_select_popup_menu";
inline const std::string UISelectAlert = "ui_select_alert"; // tag, caption
inline const std::string PhotoSelectPhoto = "photo_select_photo"; // url
inline const std::string BillingInAppBillingResponse = "billing_in_app_billing_response"; // type, and others by it
inline const std::string PushRegisterResponse = "push_register_response"; // regid
inline const std::string MainDeeplinkResponse = "main_deeplink_response"; // scheme, host, query, fragment, source
} // namespace NativePluginEventType
