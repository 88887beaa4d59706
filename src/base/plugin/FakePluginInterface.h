/*
 * An INativePlugin that accepts each request and, but for the clipboard's, does nothing with it,
 * so callers need no case of their own for a missing host.
 */
#pragma once
#include "base/plugin/INativePlugin.h"

// Stands in where no host is: only the clipboard works, and no answer ever comes.
class FakePluginInterface : public INativePlugin {
public:
    // Reports success without touching the observer, so no "OnDebugLog" line arrives as it does
    // from AndroidNativePlugin.
    bool Init(SceneObject&) override { return true; }
    void HideSystemUI() override { }
    void CopyStringToClipboard(const std::string& copyStr) override;
    void GetSystemLanguage() override { }
    void OpenPopupMenu(int32_t, const std::string&, const std::string&) override { }
    void OpenAlert(NativePluginTag, const std::string&, const std::string&, const std::string&, const std::string&,
        const std::string&) override
    {
    }
    void OpenPhotoLibrary(bool) override { }
    void GetProductInfoList(const std::string&) override { }
    // Returns like a request that was sent, but no billing event follows.
    void BuyProduct(const std::string&, const std::string&) override { }
    void ConsumeProduct(const std::string&) override { }
    void RegisterPush(const std::string&, int32_t) override { }
    void TrackADN(NativeADNType, const std::string&, bool) override { }
};
