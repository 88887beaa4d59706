#pragma once
#include <string>

#include "engine/core/Component.h"

// Comes back with an alert's answer, so that everybody acts on his own alerts only.
enum class NativePluginTag { None, RetryPatch, UpdatePelnarPokerApp, BugReportConfirm };

enum class NativeADNType { CashTree };

// What the client may ask of the app around it. Answers come later, as events of NativePluginManager.
class INativePlugin : public Component {
public:
    // Events and log lines go to this object's "OnEventCallback" and "OnDebugLog". False when there is no host.
    virtual bool Init(SceneObject& eventObserver) = 0;
    virtual void HideSystemUI() = 0;
    virtual void CopyStringToClipboard(const std::string& copyStr) = 0;
    virtual void GetSystemLanguage() = 0;
    virtual void OpenPopupMenu(int32_t tag, const std::string& title, const std::string& buttonsInJson) = 0;
    // An empty caption for a button that is not wanted.
    virtual void OpenAlert(NativePluginTag tag, const std::string& title, const std::string& message,
        const std::string& yesCaption, const std::string& noCaption, const std::string& cancelCaption) = 0;
    virtual void OpenPhotoLibrary(bool takeCamera) = 0;
    virtual void GetProductInfoList(const std::string& productStr) = 0;
    virtual void BuyProduct(const std::string& payLoad, const std::string& productStr) = 0;
    virtual void ConsumeProduct(const std::string& productStr) = 0;
    virtual void RegisterPush(const std::string& projectId, int32_t data) = 0;
    virtual void TrackADN(NativeADNType adnType, const std::string& merchantId, bool isDebug) = 0;
};
