/*
 * Notices faults, remembers them, asks the player and sends the report. Exceptions come in through
 * a listener on the engine's log, on any thread: they are counted under a mutex, and the marking
 * and asking is posted to the main thread. A process that dies can only leave a note, which
 * TellHowLastRunEnded turns into the same stored mark at the next start, for TryToReport to find.
 * The question is a popup, or the platform's alert while there are no popups yet. Report then
 * packs the files, uploads them and, on success, cuts the sent part off the log.
 */
#include "client/report/BugReporter.h"

#include "base/plugin/NativePluginManager.h"
#include "base/scene/ApplicationManager.h"
#include "base/text/DESCrypt.h"
#include "base/web/WWWRequester.h"
#include "client/player/MyUserData.h"
#include "client/report/SystemInfo.h"
#include "data/GameDB.h"
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "data/Option.h"
#include "data/UserData.h"
#include "engine/basics/Log.h"
#include "engine/basics/Numbers.h"
#include "engine/basics/Random.h"
#include "engine/codec/ZipWriter.h"
#include "engine/device/AppInfo.h"
#include "engine/device/HostSetup.h"
#include "engine/files/Files.h"
#include "engine/log/CrashNote.h"
#include "engine/time/WallClock.h"
#include "ui/UIManager.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/PlainPopupData.h"

const std::string BugReporter::kDefApiUrl = REPORT_SERVER "/report/file_gate.php";

static constexpr char kCrashMark[] = "is_crashed_last_app_state";
static constexpr float kUploadTimeout = 20; // seconds
static constexpr int kLoggedTimes = 3; // of a fault that comes again and again

// --- noticing a crash

void BugReporter::Init()
{
    // The answer to the platform's alert arrives as this event. Both registrations made here are
    // undone in OnDestroyed.
    NativePluginManager::Instance()->AddNativePluginHandler(NativePluginEventType::UISelectAlert, this);
    _listener =
        EngineLog::AddListener([this](const std::string& condition, const std::string& stackTrace, LogKind kind) {
            if (kind == LogKind::Exception)
                ExceptionHandler(condition, stackTrace);
        });
}

void BugReporter::OnDestroyed()
{
    // The manager may be gone before this component is, so it is looked up anew and checked.
    if (NativePluginManager* host = NativePluginManager::Instance())
        host->RemoveNativePluginHandler(NativePluginEventType::UISelectAlert, this);
    SingletonComponent::OnDestroyed();
    EngineLog::RemoveListener(_listener);
}

// Until this is called, or if the table has no such entry, reports go to the default address, so
// one can be sent before the game data is there.
void BugReporter::LoadData()
{
    const auto address = GameScript::globalData ? GameScript::globalData->GetData("DUMP_LOG_API_URL") : std::nullopt;
    _apiUrl = address.value_or(kDefApiUrl);
}

// The innermost calls tell it from others. What it says may change each time, and frames are run from several places.
static std::string PlaceOfFault(const std::string& stackTrace)
{
    // Cuts before the fourth line break, so a trace of six lines gives its first four. With fewer
    // breaks the search ends at npos, and substr takes the whole trace. Empty traces all share one
    // place.
    size_t end = 0;
    for (int calls = 0; calls < 4 && end != stackTrace.npos; ++calls)
        end = stackTrace.find('\n', end + 1);
    return stackTrace.substr(0, end);
}

// How often it has come without a longer break.
int BugReporter::CountFault(const std::string& stackTrace)
{
    const double now = Clock::RealTime();
    const std::lock_guard lock(_faultsMutex);
    // Runs before the lookup, so that a fault whose break was too long starts again at 1. It also
    // keeps the map from growing. Faults at 0, 0.5 and 1.4 seconds count 1, 2, 3, since each
    // renews Last; the next at 2.5 comes after 1.1 seconds and counts 1.
    std::erase_if(_faults, [&](const auto& fault) { return now - fault.second.Last > kSecondsOfFault; });
    // A place not seen lately gets a new entry with Times at 0, which the return raises to 1.
    Fault& fault = _faults[PlaceOfFault(stackTrace)];
    fault.Last = now;
    return ++fault.Times;
}

// 1000 goes down to 1 and passes, 20 stops at 2 and doesn't. The number must not be 0, which would
// never leave the loop.
static bool IsPowerOfTen(int number)
{
    while (number % 10 == 0)
        number /= 10;
    return number == 1;
}

// On whatever thread it happened. The line is written at once; all else belongs to the main thread.
void BugReporter::ExceptionHandler(const std::string& condition, const std::string& stackTrace)
{
    const int times = CountFault(stackTrace);
    // The first three are logged with their trace. After that only the 10th, 100th, 1000th and so
    // on get a line, without the trace, so that a fault in each frame can't flood the log.
    if (times <= kLoggedTimes)
        LogWriter::WriteFatalAll("[Fatal] Exception: {}\n{}", condition, stackTrace);
    else if (IsPowerOfTen(times))
        LogWriter::WriteFatalAll("[Fatal] Exception: {}\n{} times by now", condition, times);
    // Repeats don't mark or ask again; only the first of a series does.
    if (times > 1)
        return;
    // Runs later, when the reporter may already be gone. Therefore it captures nothing and looks
    // the instance up there.
    App::PostToMain([] {
        if (BugReporter* reporter = Instance()) {
            SetCrashed(true);
            reporter->AskPlayer();
        }
    });
}

// Kept in the options so that it outlives this run. TryToReport compares with the same printed
// form.
void BugReporter::SetCrashed(bool isCrashed) { Option::SetValue(kCrashMark, PrintBool(isCrashed)); }

static std::string CrashNote() { return HostSetup::Get().Folders.Data + "/crash.txt"; }

void BugReporter::WatchProcess()
{
    LeaveNoteOfCrash(CrashNote(), std::string(AppInfo::Version));
    // Reached when an exception finds no handler, for example on a thread of its own. It is logged
    // first because a terminate handler must not return, and abort ends the process.
    std::set_terminate([] {
        EngineLog::Report(std::current_exception()); // it knows best where it comes from
        std::abort();
    });
}

void BugReporter::TellHowLastRunEnded()
{
    if (!Files::Exists(CrashNote()))
        return;
    try {
        const Bytes note = Files::ReadAll(CrashNote());
        LogWriter::WriteFatalAll("[Fatal] The last run ended by {}", AsText(note));
        // Marked before the note is deleted: if deleting fails, the crash is still known, and the
        // note is merely logged again at the next start.
        SetCrashed(true);
        Files::Delete(CrashNote());
    } catch (const std::exception& error) {
        LogWriter::WriteWarningAll("[BugReporter] {}", error.what());
    }
}

// --- asking

static void OpenQuestion()
{
    // A further crash while the question is open doesn't put a second one on top.
    if (UIManager::Instance()->IsOpenedPopupCommon(PopupType::BugReport, true))
        return;
    // The end of a login cancels what still loads. The second time it is there at once.
    UIManager::Instance()->OpenPopupCommon(BugReportPopupData(), UIManager::Result([](const IPopup* popup) {
        // No popup means that the opening was cancelled. The second try passes no callback, so it
        // isn't repeated again.
        if (!popup)
            UIManager::Instance()->OpenPopupCommon(BugReportPopupData());
    }));
}

void BugReporter::AskPlayer()
{
    // A crash may come before popups can be shown; the platform's own alert takes over then.
    if (PopupManager::Instance()->Inited()) {
        OpenQuestion();
        return;
    }
    INativePlugin* const host = NativePluginManager::Instance()->plugin.Get();
    // The order matters: without a host the flag stays false, so a later crash can still ask. With
    // one, exchange sets the flag and tells whether an alert was open already.
    if (!host || std::exchange(_isAlertOpen, true))
        return;
    host->OpenAlert(NativePluginTag::BugReportConfirm, "Oops!! Our mistake!",
        "Please provide us with a log data to make up for our mistakes.\n(The data will be encrypted)\n\n"
        "Would you allow it?",
        "Yes", "No", "");
}

void BugReporter::OnNativePluginEvent(const std::string&, const NativePluginData& data)
{
    const auto tag = data.find("tag"), caption = data.find("caption");
    // Other alerts raise the same event, so the tag decides. A tag that is no number parses to
    // nullopt, which equals no tag.
    if (tag == data.end() || ParseNumber<int32_t>(tag->second) != int32_t(NativePluginTag::BugReportConfirm))
        return;
    _isAlertOpen = false;
    // The answer is known only by the button's text, so this must stay the same word that
    // AskPlayer gives to OpenAlert.
    if (caption != data.end() && caption->second == "Yes")
        Report("_crash");
}

void BugReporter::TryToReport()
{
    if (Option::GetValue(kCrashMark) == PrintBool(true))
        OpenQuestion();
}

// --- sending

std::vector<std::string> BugReporter::FilterFilesByTargetDateTime(
    LocalDateTime targetDate, const std::vector<std::string>& paths)
{
    static constexpr std::string_view kDateFormat = "yyyy-MM-dd"; // at the head of a log's name
    // Days are compared as text. That works because the year comes first and each part has a fixed
    // width: "09" sorts before "10", while "9" wouldn't.
    const std::string firstDay = targetDate.Print(kDateFormat);
    std::vector<std::string> files;
    for (const std::string& path : paths) {
        const std::string day = Files::LastComponent(path).substr(0, kDateFormat.size());
        if (day.size() < kDateFormat.size())
            continue;
        try {
            // The result isn't needed, only the exception: "crash-note.txt" has a head of ten
            // letters that is no date, and is logged and left out here.
            LocalDateTime::Parse(day, kDateFormat);
            if (day >= firstDay)
                files.push_back(path);
        } catch (const std::exception& error) {
            LogWriter::WriteWarningAll("[BugReporter] {}", error.what());
        }
    }
    return files;
}

namespace {
// The log file that is written to now, or was last.
std::optional<std::string> NewestLog(const std::string& dataFolder)
{
    const std::string folder = dataFolder + "/Log";
    if (!Files::Exists(folder))
        return std::nullopt;
    const std::vector<std::string> files = Files::ListFiles(folder);
    // In an empty folder this gives end(), which must not be read.
    const auto newest = std::max_element(files.begin(), files.end(),
        [](const auto& a, const auto& b) { return Files::LastWriteTime(a) < Files::LastWriteTime(b); });
    return newest == files.end() ? std::nullopt : std::optional(*newest);
}

// Enciphered, unless there is no usable key. The number in front makes equal texts look different.
std::string CreateSnapshot()
{
    // A key that can't be used makes SetKey return false, and the description is then written as
    // plain text.
    Kuv::Common::DESCrypt cipher;
    if (!cipher.SetKey(AsBytes(ApplicationManager::globalKey())))
        return DescribeSystem();
    return cipher.Encrypt(std::to_string(Random().Range(0, 65535)) + "\n" + DescribeSystem());
}

struct Dump {
    std::optional<std::string> Log; // the file that it holds …
    size_t LogSize = 0; // … up to here
    Bytes Archive;
};

// Everything is left in the data folder, too.
Dump CreateUserDump()
{
    const std::string& folder = HostSetup::Get().Folders.Data;
    // The log is chosen once and kept in the dump, so that RemoveSentLog later cuts the same file,
    // even if a newer one has been started.
    Dump dump { NewestLog(folder) };
    Files::WriteText(folder + "/sysinfo.txt", CreateSnapshot());
    std::vector<std::string> files { folder + "/sysinfo.txt" };
    if (UserData::gameDB().IsOpen()) { // a crash may come before that, or be about it
        try {
            // The archive gets a copy without the keys, not the open database. If copying fails,
            // only this file is missing from the report.
            UserData::CopyWithoutKeys(folder + "/_user.db");
            files.push_back(folder + "/_user.db");
        } catch (const std::exception& error) {
            LogWriter::WriteInfoAll("[BugReporter] The report goes without user.db: {}", error.what());
        }
    }
    if (dump.Log)
        files.insert(files.begin(), *dump.Log);

    ZipWriter archive;
    for (const std::string& file : files) {
        // Unlike the copy above, a file that can't be read ends the whole report; SendLog catches
        // the exception.
        const Bytes content = Files::ReadAll(file);
        // Taken from the very bytes that go into the archive, so that lines logged during packing
        // count as not yet sent.
        if (file == dump.Log)
            dump.LogSize = content.size();
        // Relative names keep the device's folder out of the archive; the log goes in under
        // "Log/".
        archive.Add(Files::RelativePath(folder, file), content, ToLocal(Files::LastWriteTime(file)));
    }
    dump.Archive = archive.Finish();
    Files::WriteAll(folder + "/user_dump.zip", dump.Archive);
    return dump;
}

// What was logged since stays: the next report may need it.
void RemoveSentLog(const Dump& dump)
{
    if (!dump.Log || !Files::Exists(*dump.Log))
        return;
    const Bytes content = Files::ReadAll(*dump.Log);
    // If 5000 bytes were sent and the file has 5200 now, the last 200 stay. If nothing was added,
    // the file goes.
    if (content.size() > dump.LogSize)
        Files::ReplaceFile(*dump.Log, ByteView(content).subspan(dump.LogSize));
    else
        Files::Delete(*dump.Log);
    LogWriter::WriteInfo(LogChannelType::RollingFile, "[LogWriter] LogChannel recreated by BugReporter");
}
} // namespace

void BugReporter::Report(std::string postfix, Delegate<bool> onEnd)
{
    StartRoutine(SendLog(std::move(postfix), std::move(onEnd)));
}

// The parameters are taken by value because the routine runs on after Report has returned;
// references to its arguments would dangle.
Routine BugReporter::SendLog(std::string postfix, Delegate<bool> onEnd)
{
    const std::string name = WallClock::Now().Print("yyyy-MM-dd_HH-mm-ss") + postfix + ".zip";
    // Declared outside the try because the upload and the callback, which holds it by reference,
    // still need it.
    Dump dump;
    try {
        dump = CreateUserDump();
    } catch (const std::exception& error) {
        // Not an exception of its own: that would ask the player again.
        LogWriter::WriteInfoAll("[BugReporter] Failed making the report: {}", error.what());
        // Each way out calls onEnd once, so a caller that waits for the result isn't left hanging.
        onEnd(false);
        co_return;
    }
    WWWRequestForm form = WWWRequester::CreateFormData();
    form.AddBinaryData("svfile", dump.Archive, name, "application/octet-stream");
    form.AddField("id", std::to_string(MyUserData::Instance()->playerUid()));
    form.AddField("projectname", "HOLDEM");

    bool isSent = false;
    const auto onAnswer = [&](const WWWRequester::Request& request) {
        // Asked first, since a request that got no valid answer has no error message to log.
        if (!request->IsValid()) {
            LogWriter::WriteInfoAll("[BugReporter] Failed sending log file: timeout or unknown");
        } else if (request->IsError()) {
            LogWriter::WriteInfoAll("[BugReporter] Failed sending log file: {}", request->GetErrorMessage());
        } else {
            isSent = true;
            LogWriter::WriteInfoAll("[BugReporter] Completed sending log file");
            LogWriter::WriteInfoAll(request->GetText());
            // Only after a success: if the upload fails, the log stays whole for the next report.
            RemoveSentLog(dump);
        }
    };
    co_await WWWRequester::Instance()->CallCoroutine(_apiUrl, std::move(form), onAnswer, kUploadTimeout, true);
    onEnd(isSent);
}
