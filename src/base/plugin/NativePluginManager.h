#pragma once
#include <map>
#include <vector>

#include "base/plugin/INativePlugin.h"
#include "base/plugin/INativePluginEventHandler.h"
#include "base/shared/SingletonComponent.h"

// The bridge to the app around the client: hands on the host's events to who registered for them, and its log lines.
class NativePluginManager : public SingletonComponent<NativePluginManager> {
public:
    static void Describe(ComponentInfo& info);

    bool Init();
    // What to ask of the host; none is a normal answer at the app's end.
    Ref<INativePlugin> plugin;
    Event<std::string, bool> onLog; // a line, and whether it is for debugging only

    // In the order of registration; a handler registered twice is called twice.
    void AddNativePluginHandler(const std::string& type, INativePluginEventHandler* handler);
    void RemoveNativePluginHandler(const std::string& type, INativePluginEventHandler* handler);

    // The host calls these by name.
    void OnEventCallback(const std::string& jsonData);
    void OnDebugLog(const std::string& log) { onLog(log, false); }

protected:
    void OnCreated() override;

private:
    void HandOn(const std::string& type, const NativePluginData& data);

    std::map<std::string, std::vector<Ref<INativePluginEventHandler>>> _nativePluginListener;
    int _handingOn = 0; // lists keep their places meanwhile
};
