#pragma once
#include <functional>
#include <vector>

#include "base/plugin/INativePluginEventHandler.h"
#include "base/shared/SingletonComponent.h"

enum class ConnectionType { None, NotConnect, Wifi, Mobile };

// The device's locale, as "ko", "Hang", "KR"; empty until the host reports it.
struct SystemLanguageInfo {
    std::string language, script, country;
};

// What belongs to the app as a whole: its start, versions, network and language, the back key, pause and quit.
class ApplicationManager : public SingletonComponent<ApplicationManager>, public INativePluginEventHandler {
public:
    // Starts the client: log, host, first scene. Once, when the folders above have entered what is theirs.
    void Run();

    std::string gameVersion; // as "1.0.7"
    std::string initBundleVersion; // of the content that is part of the app
    std::string patchedBundleVersion; // set by the patch; empty until then
    ConnectionType currConnectionType = ConnectionType::None;
    // The game's code for the device's language, or the device's own until the mapping is known.
    std::string systemLanguage() const;
    // Enciphers log and reports, deciphers the content list. 8 characters.
    static const std::string& globalKey();
    // Can the built-in font draw everything? Looked up once.
    bool IsSupportedSystemFont();

    Event<bool> onPause; // true when the app goes to the background, false on its return
    Event<ConnectionType> onChangeConnectionType;
    // Save in Add, close in AddLast.
    Event<> onQuit;

    // --- for the folders above
    // Within Run, before the first scene: whoever must listen from the very beginning.
    Event<> onRun;
    // Asked in this order when the back key is released, until one says that it was meant. If none does, the app quits.
    using BackKeyRule = std::function<bool()>;
    void AddBackKeyRule(BackKeyRule rule) { _backKeyRules.push_back(std::move(rule)); }
    // The game's language for a locale; empty when it has none.
    std::function<std::string(const SystemLanguageInfo&)> languageMapping;

    void OnNativePluginEvent(const std::string& eventType, const NativePluginData& data) override;

protected:
    void OnCreated() override;
    void OnFrame() override;
    void OnAppFocus(bool focused) override;
    void OnAppPause(bool paused) override;
    void OnAppQuit() override;
    void OnDestroyed() override;

private:
    void OpenLog();
    void OnNativePluginLog(const std::string& log, bool debug);

    SystemLanguageInfo _systemLanguageInfo;
    std::vector<BackKeyRule> _backKeyRules;
    std::optional<bool> _isSupportedSystemFont;
};
extern template class SingletonComponent<ApplicationManager>;
