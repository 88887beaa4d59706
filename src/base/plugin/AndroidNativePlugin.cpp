/*
 * Forwards each request to the host as a method name with its arguments. Init has to come first:
 * it tells the host the name of the observing object and sets the flag that Call tests. From then
 * on requests go through Call, which drops them silently when there is no host.
 */
#include "base/plugin/AndroidNativePlugin.h"

#include "engine/core/SceneObject.h"

void AndroidNativePlugin::Call(std::string_view method, const NativeHost::Arguments& arguments)
{
    // The host is looked up for each call and not kept, since it can end before this component
    // does.
    if (_isReady && NativeHost::Current())
        NativeHost::Current()->Call(method, arguments);
}

bool AndroidNativePlugin::Init(SceneObject& eventObserver)
{
    NativeHost* const host = NativeHost::Current();
    if (!host)
        return false;
    try {
        // Goes to the host directly, because Call would drop it while _isReady is still false.
        host->Call("initPlugin", { eventObserver.Name() });
        eventObserver.Call("OnDebugLog", "android plugin interface init completed.");
        // Reached only if the lines above did not throw; otherwise the flag stays as it was.
        _isReady = true;
    } catch (const std::exception& error) {
        eventObserver.Call("OnDebugLog", std::string("android plugin interface init failed. ") + error.what());
    }
    return _isReady;
}

void AndroidNativePlugin::HideSystemUI() { Call("hideSystemUI"); }

void AndroidNativePlugin::CopyStringToClipboard(const std::string& copyStr)
{
    Call("copyStringToClipboard", { copyStr });
}

void AndroidNativePlugin::GetSystemLanguage() { Call("getSystemLanguage"); }

void AndroidNativePlugin::OpenPopupMenu(int32_t tag, const std::string& title, const std::string& buttonsInJson)
{
    Call("openPopupMenu", { tag, title, buttonsInJson });
}

void AndroidNativePlugin::OpenAlert(NativePluginTag tag, const std::string& title, const std::string& message,
    const std::string& yesCaption, const std::string& noCaption, const std::string& cancelCaption)
{
    // The tag travels as its number, RetryPatch as 1, so reordering NativePluginTag changes what
    // the host receives.
    Call("openAlert", { int32_t(tag), title, message, yesCaption, noCaption, cancelCaption });
}

void AndroidNativePlugin::OpenPhotoLibrary(bool takeCamera) { Call("openPhotoLibrary", { takeCamera }); }

void AndroidNativePlugin::GetProductInfoList(const std::string& productStr)
{
    Call("getProductInfoList", { productStr });
}

void AndroidNativePlugin::BuyProduct(const std::string& payLoad, const std::string& productStr)
{
    // Both strings go as one argument, payload first: "a" and "b" are sent as "a|b".
    Call("buyProduct", { payLoad + "|" + productStr });
}

void AndroidNativePlugin::ConsumeProduct(const std::string& productStr) { Call("consumeProduct", { productStr }); }

void AndroidNativePlugin::RegisterPush(const std::string& projectId, int32_t data)
{
    Call("registerPush", { projectId, data });
}

void AndroidNativePlugin::TrackADN(NativeADNType adnType, const std::string& merchantId, bool isDebug)
{
    // The type is sent as its number too, CashTree as 0.
    Call("trackADN", { int32_t(adnType), merchantId, isDebug });
}
