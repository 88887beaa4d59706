#pragma once
#include <functional>
#include <map>
#include <memory>

#include "engine/device/LaterCalls.h"
#include "engine/device/NetworkState.h"
#include "engine/host/HostScript.h"
#include "engine/host/NativeHost.h"

class Desktop;
class FileChooser;
class HostSetup;

// Stands in for the phone's host. Script holds answers in the player's place; without them he is asked, and where
// nobody can be, it is as if he had closed the window.
class DesktopHost final : public NativeHost {
public:
    DesktopHost(const HostSetup& setup, Desktop& desktop);
    ~DesktopHost() override;

    void Call(std::string_view method, const Arguments& arguments = {}) override;

    HostScript Script;

    struct Alert {
        int32_t Tag;
        std::string Title, Message;
        std::vector<std::string> Buttons;
    };
    // All that were opened so far.
    const std::vector<Alert>& Alerts() const { return _alerts; }

    // Any event, in a later frame. Those from before "initPlugin" are kept until then.
    using Members = std::vector<std::pair<std::string, std::string>>;
    void RaiseEvent(const std::string& type, const Members& data);
    // From now on this runs instead of the method.
    void Replace(const std::string& method, std::function<void(const Arguments&)> call);
    // "wifi", "mobile" or "none", whatever the machine has.
    void SetNetwork(std::string type);

private:
    struct Methods;

    void InitPlugin(std::string objectName);
    void GetSystemLanguage();
    void OpenAlert(
        int32_t tag, std::string title, std::string message, std::string yes, std::string no, std::string cancel);
    void OpenPhotoLibrary(bool takeCamera);
    void GetProductInfoList(std::string product);
    void BuyProduct(std::string payloadAndProduct);
    void RegisterPush(std::string project, int32_t data);
    void CopyStringToClipboard(std::string text);

    void Deliver(const std::string& event);
    void ReportNetwork();
    void ReportStartLink();
    void AnswerNextAlert();
    void AnswerPurchase(const std::string& product, const std::string& payload);
    void LookForPhoto();

    const HostSetup& _setup;
    Desktop& _desktop;
    NetworkState _network;
    std::map<std::string, std::function<void(const Arguments&)>, std::less<>> _replaced;
    std::vector<Alert> _alerts;
    int _unanswered = 0; // the last so many of them
    std::unique_ptr<FileChooser> _chooser; // while it is open
    std::string _listener; // the scene object that receives events
    std::vector<std::string> _kept; // events without a listener
    std::string _reportedNetwork;
    bool _isLinkReported = false;
    LaterCalls _later;
};
