/*
 * Starts the client and keeps the state that belongs to the whole app. OnCreated registers for two
 * host events and reads the versions; Run then opens the log, connects and starts the host, lets
 * others attach through onRun and asks for the first scene. Later the host's answers arrive in
 * OnNativePluginEvent, while the frame, pause and quit hooks pass on what the engine reports.
 * OnDestroyed undoes the registrations.
 */
#include "base/scene/ApplicationManager.h"

#include "base/log/L.h"
#include "base/log/LogChannelFactory.h"
#include "base/plugin/NativePluginManager.h"
#include "base/scene/SceneManager.h"
#include "base/text/Util.h"
#include "engine/basics/Numbers.h"
#include "engine/basics/Text.h"
#include "engine/core/TextAsset.h"
#include "engine/device/AppInfo.h"
#include "engine/device/HostSetup.h"
#include "engine/view/Font.h"
#include "engine/view/Input.h"

template class SingletonComponent<ApplicationManager>;

static Asset<TextAsset> BuiltInText(std::string_view folder, std::string_view name)
{
    return AssetCast<TextAsset>(App::Get().Assets.Load(folder, name, AssetKind::Text));
}

const std::string& ApplicationManager::globalKey()
{
    static const std::string key = GLOBAL_KEY;
    return key;
}

void ApplicationManager::OnCreated()
{
    SingletonComponent::OnCreated();
    NativePluginManager* const host = NativePluginManager::Instance();
    host->AddNativePluginHandler(NativePluginEventType::DeviceChangeConnState, this);
    host->AddNativePluginHandler(NativePluginEventType::DeviceGetSystemLanguage, this);
    gameVersion = Trim(AppInfo::Version);
    // Without this file initBundleVersion stays empty.
    if (const auto version = BuiltInText("Config", "bundleversion_Android"))
        initBundleVersion = Trim(version->Bytes);
}

// --- start

// Runs on whatever thread the transport logs.
static void OnLogFromKuvLogger(Kuv::Common::LogLevel level, const std::string& msg)
{
    using Kuv::Common::LogLevel;
    // ACTION and values outside the enum both end up in WriteUnknownAll below.
    switch (level) {
    case LogLevel::DEBUG:
        return LogWriter::WriteDebugAll(msg);
    case LogLevel::INFO:
        return LogWriter::WriteInfoAll(msg);
    case LogLevel::WARNING:
        return LogWriter::WriteWarningAll(msg);
    case LogLevel::ERROR:
        return LogWriter::WriteErrorAll(msg);
    case LogLevel::FATAL:
        return LogWriter::RaiseException(msg);
    case LogLevel::ACTION:
        break;
    }
    LogWriter::WriteUnknownAll(msg);
}

void ApplicationManager::OpenLog()
{
    // The start goes on when the file channel cannot be made; the error goes to the channels that
    // exist.
    try {
        LogWriter::Create(LogChannelType::RollingFile,
            LogChannelRollingFile::Data {
                BuiltInText("Config", "rollingFileCfg"), globalKey(), true, HostSetup::Get().Folders.Data });
        LogWriter::CanLogDebug(false);
    } catch (const std::exception& error) {
        LogWriter::WriteErrorAll("[LogWriter] Log Channel creation failed: {}", error.what());
    }
    // The number returned by Add is the only handle for Remove, so the closure keeps it. It
    // detaches the transport before the file channel is removed.
    const int transport = Kuv::Common::L::O().OnLog.Add(&OnLogFromKuvLogger);
    // What others log while they end still gets there.
    App::Get().OnEnd.AddLast([transport] {
        Kuv::Common::L::O().OnLog.Remove(transport);
        LogWriter::Remove(LogChannelType::RollingFile);
    });
}

void ApplicationManager::Run()
{
    OpenLog();
    NativePluginManager* const host = NativePluginManager::Instance();
    // Attached before Init, so that lines the host sends during it are not lost.
    host->onLog.Add(this, &ApplicationManager::OnNativePluginLog);
    // Init also returns true without a plugin, hence the second test.
    if (host->Init() && host->plugin)
        host->plugin->HideSystemUI();
    // Asked even when Init failed. The answer is taken in by OnNativePluginEvent as
    // DeviceGetSystemLanguage; until then the language is empty.
    if (host->plugin)
        host->plugin->GetSystemLanguage();
    onRun();
    SceneManager::Instance()->ChangeScene(SceneType::Init);
}

void ApplicationManager::OnNativePluginLog(const std::string& log, bool debug)
{
    debug ? LogWriter::WriteDebugAll(log) : LogWriter::WriteInfoAll(log);
}

// --- network, language, font

void ApplicationManager::OnNativePluginEvent(const std::string& eventType, const NativePluginData& data)
{
    const auto member = [&](const char* name) {
        const auto found = data.find(name);
        return found == data.end() ? std::string() : found->second;
    };
    if (eventType == NativePluginEventType::DeviceGetSystemLanguage) {
        _systemLanguageInfo = { member("language"), member("script"), member("country") };
        return;
    }
    // With the language dealt with, only the other registered type is left, the change of
    // connection.
    const std::string type = member("type");
    // "none" means a device without a connection and gives NotConnect; a missing or unknown text
    // gives None, which is also the value at the start.
    const ConnectionType connection = type == "mobile" ? ConnectionType::Mobile
        : type == "wifi"                               ? ConnectionType::Wifi
        : type == "none"                               ? ConnectionType::NotConnect
                                                       : ConnectionType::None;
    // The new value is stored before the event, so listeners can read currConnectionType. A second
    // "wifi" in a row raises no event.
    if (std::exchange(currConnectionType, connection) != connection)
        onChangeConnectionType(connection);
}

std::string ApplicationManager::systemLanguage() const
{
    // No mapping and a mapping without a result are treated alike: the device's own code, such as
    // "ko", is returned.
    const std::string mapped = languageMapping ? languageMapping(_systemLanguageInfo) : "";
    return mapped.empty() ? _systemLanguageInfo.language : mapped;
}

bool ApplicationManager::IsSupportedSystemFont()
{
    // An empty optional means not yet looked up. A missing text or font counts as unsupported, and
    // that answer is kept as well.
    if (!_isSupportedSystemFont) {
        const auto text = BuiltInText("Font", "checkstring");
        const auto font = AssetCast<Font>(App::Get().Assets.Load("Font", "ArialMT", AssetKind::Font));
        _isSupportedSystemFont = text && font && Util::CheckStringSystemFontSupported(*font, Trim(text->Bytes));
        LogWriter::WriteInfoAll("[System] IsSupportedSystemFont = {}", PrintBool(*_isSupportedSystemFont));
    }
    return *_isSupportedSystemFont;
}

// --- keys and life

void ApplicationManager::OnFrame()
{
    if (!Input::Get().IsBackReleased())
        return;
    // A rule must not call AddBackKeyRule: the vector may move its elements under this loop.
    for (const BackKeyRule& rule : _backKeyRules) {
        if (rule())
            return;
    }
    App::Get().Quit();
}

void ApplicationManager::OnAppFocus(bool focused)
{
    LogWriter::WriteInfo(LogChannelType::RollingFile, "[System] OnAppFocus: " + PrintBool(focused));
}

void ApplicationManager::OnAppPause(bool paused)
{
    LogWriter::WriteInfoAll("[System] OnAppPause: {}", PrintBool(paused));
    onPause(paused);
}

void ApplicationManager::OnAppQuit()
{
    // Listeners come first, so the log line shows that they have returned.
    onQuit();
    LogWriter::WriteInfoAll("[System] OnAppQuit");
}

void ApplicationManager::OnDestroyed()
{
    SingletonComponent::OnDestroyed();
    // The host may be gone before this component, so it is tested here. The types must match those
    // in OnCreated.
    if (NativePluginManager* const host = NativePluginManager::Instance()) {
        host->RemoveNativePluginHandler(NativePluginEventType::DeviceChangeConnState, this);
        host->RemoveNativePluginHandler(NativePluginEventType::DeviceGetSystemLanguage, this);
    }
}
