/*
 * Carries out the INativePlugin requests through NativeHost. Init names the observer to the host
 * and sets _isReady; the other requests share the private Call, which checks the flag and the host
 * before it passes anything on.
 */
#pragma once
#include "base/plugin/INativePlugin.h"
#include "engine/host/NativeHost.h"

// Calls the host's methods by their names. Until Init has succeeded, and after the host's end, calls do nothing.
class AndroidNativePlugin : public INativePlugin {
public:
    // A std::exception from the host's set-up is caught and told to the observer as a log line,
    // not thrown.
    bool Init(SceneObject& eventObserver) override;
    void HideSystemUI() override;
    void CopyStringToClipboard(const std::string& copyStr) override;
    void GetSystemLanguage() override;
    void OpenPopupMenu(int32_t tag, const std::string& title, const std::string& buttonsInJson) override;
    void OpenAlert(NativePluginTag tag, const std::string& title, const std::string& message,
        const std::string& yesCaption, const std::string& noCaption, const std::string& cancelCaption) override;
    void OpenPhotoLibrary(bool takeCamera) override;
    void GetProductInfoList(const std::string& productStr) override;
    void BuyProduct(const std::string& payLoad, const std::string& productStr) override;
    void ConsumeProduct(const std::string& productStr) override;
    void RegisterPush(const std::string& projectId, int32_t data) override;
    void TrackADN(NativeADNType adnType, const std::string& merchantId, bool isDebug) override;

private:
    // Unlike Init, lets an exception from the host pass on to the caller.
    void Call(std::string_view method, const NativeHost::Arguments& arguments = {});

    // Set once Init's call to the host has returned, and never cleared.
    bool _isReady = false;
};
