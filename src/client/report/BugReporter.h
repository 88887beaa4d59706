#pragma once
#include <mutex>

#include "base/plugin/INativePluginEventHandler.h"
#include "base/shared/SingletonComponent.h"
#include "engine/time/DateTime.h"

// Makes a fatal log line of every exception that nobody handled, and asks the player to send the log. A report holds
// the newest log file, a description of the device, and user.db, if it can be read, without the keys. Lives for the
// whole run.
class BugReporter : public SingletonComponent<BugReporter>, public INativePluginEventHandler {
public:
    void Init();
    void LoadData(); // the address of the game data, once it is there
    // Asks once more about the crash of an earlier run.
    void TryToReport();
    static void SetCrashed(bool isCrashed);

    // A wrong access or an abort of this process leaves a note in the data folder from now on …
    static void WatchProcess();
    // … which is logged by the next start, and counts as a crash. Once user.db is open.
    static void TellHowLastRunEnded();

    // Those of the daily logs that begin on this day or later.
    static std::vector<std::string> FilterFilesByTargetDateTime(
        LocalDateTime targetDate, const std::vector<std::string>& paths);

    // Sends one now. onEnd: whether it has arrived.
    void Report(std::string postfix, Delegate<bool> onEnd = {});

    void OnNativePluginEvent(const std::string& eventType, const NativePluginData& data) override;

protected:
    void OnDestroyed() override;

private:
    // A fault that comes back before this is over, such as one in each frame, is still the same.
    static constexpr double kSecondsOfFault = 1;
    struct Fault {
        int Times = 0;
        double Last = 0; // in real time
    };

    void ExceptionHandler(const std::string& condition, const std::string& stackTrace);
    int CountFault(const std::string& stackTrace);
    void AskPlayer();
    Routine SendLog(std::string postfix, Delegate<bool> onEnd);

    static const std::string kDefApiUrl;
    std::string _apiUrl = kDefApiUrl;
    int _listener = 0; // of the engine's log
    bool _isAlertOpen = false;

    std::mutex _faultsMutex;
    std::map<std::string, Fault> _faults; // by their places
};
