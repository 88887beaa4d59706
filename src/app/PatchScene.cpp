/*
 * Drives the patch by the state in _isSuccessPatch: kPatch lets an attempt run, and OnResult turns
 * it into kSucceeded or kFailed. LoadResources awaits Patch, which gets the list, checks its
 * version and downloads, and on success moves on to the scene that loads the base resources.
 * Failures end in a native alert, whose answer comes back through OnNativePluginEvent and may
 * start LoadResources again. Coming back from a later scene, OnLoad asks the player first.
 */
#include "app/PatchScene.h"

#include "app/Stage.h"
#include "app/VersionLabel.h"
#include "base/plugin/NativePluginManager.h"
#include "base/resource/ResourceLoader.h"
#include "base/scene/ApplicationManager.h"
#include "base/scene/SceneManager.h"
#include "data/GameDB.h"
#include "data/Option.h"
#include "data/UserData.h"
#include "data/patch/DLCDownloadManager.h"
#include "data/patch/DLCRepository.h"
#include "engine/basics/Numbers.h"
#include "engine/basics/Text.h"
#include "engine/core/ObjectTemplate.h"
#include "engine/device/AppInfo.h"
#include "engine/device/Desktop.h"
#include "engine/device/HostSetup.h"
#include "ui/screen/Loading.h"

// Raise it when stored bundles can't be read any more.
static const std::string kCacheVersion = "5";
static const std::string kCacheOption = "bundle_cache_version";

static constexpr float kListTimeout = 10, kDownloadTimeout = 3600; // seconds

static void OpenAlert(
    NativePluginTag tag, const std::string& message, const std::string& yesCaption, const std::string& noCaption)
{
    if (const auto plugin = NativePluginManager::Instance()->plugin)
        plugin->OpenAlert(tag, "Error", message, yesCaption, noCaption, "");
}

// OnNativePluginEvent recognises the answer by this tag and the caption "Yes", so a caption
// changed here has to change there, too.
static void AskToRetry() { OpenAlert(NativePluginTag::RetryPatch, "Patch Failed. Retry?", "Yes", "No"); }

static void AskForUpdate()
{
    OpenAlert(NativePluginTag::UpdatePelnarPokerApp, "Update required. Please update Pelnar poker.", "OK", "");
}

void PatchScene::BeginAhead()
{
    if (ResourceLoader::Instance()->ResourceRepoType != ResourceLoader::RepositoryType::kAssetBundle)
        return;
    DLCRepository::Instance()->BeginToCheck();
    DLCDownloadManager::Instance()->AskAhead(kListTimeout);
}

Routine PatchScene::OnLoad(SceneType, SceneType prevSceneType)
{
    // Added before an alert can open, so that its answer finds a handler; OnUnload takes it away
    // again.
    NativePluginManager::Instance()->AddNativePluginHandler(NativePluginEventType::UISelectAlert, this);
    // LoadBaseResourcesScene changes back to this scene when its start throws, so a previous scene
    // other than Init means that the patch went through but the start didn't.
    _hasStartFailed = prevSceneType != SceneType::Init;
    if (_hasStartFailed)
        AskToRetry();
    else
        StartRoutine(LoadResources());
    co_return;
}

Routine PatchScene::OnUnload(SceneType, SceneType)
{
    NativePluginManager::Instance()->RemoveNativePluginHandler(NativePluginEventType::UISelectAlert, this);
    co_return;
}

Routine PatchScene::LoadResources()
{
    if (ResourceLoader::Instance()->ResourceRepoType != ResourceLoader::RepositoryType::kAssetBundle) {
        _isSuccessPatch = PatchState::kSucceeded;
        SceneManager::Instance()->ChangeScene(SceneType::LoadBaseResources);
        co_return;
    }
    // A finished or failed attempt isn't repeated by itself: whoever wants another has to set the
    // state back to kPatch first.
    if (_isSuccessPatch != PatchState::kPatch)
        co_return;
    Loading::Instance()->Reset();
    try {
        DLCDownloadManager::Instance()->SetDLCDataPackage("");
        co_await Patch();
    } catch (const std::exception& error) {
        // The disk refuses.
        LogWriter::WriteErrorAll("[DLCDownloader] {}", error.what());
        // Sets kFailed and asks the player, so an exception ends like a failed download.
        OnResult(nullptr);
    }
    // After AskForUpdate the state is still kPatch. Then neither branch runs, and the scene waits
    // for the player's answer.
    if (_isSuccessPatch == PatchState::kSucceeded) {
        // The exchange leaves -1 behind, so that no handle to a removed downloader is kept. After
        // a failure the downloader stays, and PrepareDownloader may use it again.
        DLCDownloadManager::Instance()->RemoveDownloader(std::exchange(_hDownloader, -1));
        SceneManager::Instance()->ChangeScene(SceneType::LoadBaseResources);
    } else if (_isSuccessPatch == PatchState::kFailed) {
        LogWriter::WriteErrorAll("[DLCDownloader] Fail to patch");
    }
}

Routine PatchScene::Patch()
{
    using ListResult = DLCDownloadManager::PackageDownloadResultType;
    DLCDownloadManager* const manager = DLCDownloadManager::Instance();
    CleanOldCache();

    // Starts as succeeded because a list that is there already skips the download, and with it the
    // callback that would set this.
    ListResult result = ListResult::kSucceeded;
    if (!manager->IsInitDLCDataPackage()) {
        co_await manager->DownloadDLCDataPackage(
            [&result](ListResult one) { result = one; }, ApplicationManager::globalKey(), kListTimeout);
    }
    if (result == ListResult::kFailed) {
        OnResult(nullptr);
        co_return;
    }
    const bool isFromServer = manager->DownloadRepoType == DLCDownloadManager::RepositoryType::kInternet;
    // A failed list was dealt with above, so any other result but success asks for an update. The
    // version is read only after the list has succeeded, and matters only when it came from the
    // server.
    if (result != ListResult::kSucceeded || (isFromServer && !IsCompatible(*manager->GetVersion()))) {
        AskForUpdate();
        co_return;
    }

    if (!PrepareDownloader()) {
        OnResult(nullptr);
        co_return;
    }
    // StartDownload fills in the handle; awaiting it keeps Patch from returning before the
    // download is over, as LoadResources looks at the state right after.
    RoutineHandle job;
    manager->StartDownload(
        _hDownloader, [this](DLCDownloader* downloader) { OnPatchProgress(downloader); },
        [this](DLCDownloader* downloader) { OnResult(downloader); }, kDownloadTimeout, job);
    co_await job;
}

void PatchScene::CleanOldCache()
{
    if (!UserData::gameDB().IsOpen())
        return; // what can't be read may well be the right one
    const std::string stored = Option::GetValue(kCacheOption).value_or("");
    if (stored == kCacheVersion)
        return;
    DLCRepository::Instance()->CleanCache();
    LogWriter::WriteInfoAll(
        "[DLCDownloader] Clean Cache! prev bundle_cache_version:{0} current bundle_cache_version: {1}", stored,
        kCacheVersion);
    // Noted after the cleaning, so that an exception in between leaves the old version stored and
    // the next attempt cleans again.
    Option::SetValue(kCacheOption, kCacheVersion);
}

// "1.10" is later than "1.9".
static std::vector<int32_t> NumbersOf(const std::string& version)
{
    // Vectors compare number by number: "1.10" becomes {1, 10} and "1.9" becomes {1, 9}, so the
    // first is greater, though as text it would be less. A part that isn't a number counts as 0.
    std::vector<int32_t> numbers;
    for (const std::string_view number : SplitKeepingEmpty(version, "."))
        numbers.push_back(ParseNumber<int32_t>(number).value_or(0));
    return numbers;
}

// The first numbers of both versions have to be the same. Later content may use what this client doesn't know.
bool PatchScene::IsCompatible(const std::string& listVersion)
{
    ApplicationManager* const manager = ApplicationManager::Instance();
    const std::string& initVersion = manager->initBundleVersion;
    manager->patchedBundleVersion = listVersion;
    LogWriter::WriteInfoAll(
        "[Game] Check AssetBundle Version Compatibility. InitBundleVersion={0}, PatchedBundleVersion={1}", initVersion,
        listVersion);
    ShowVersion(listVersion);
    using enum ObjectTemplate::Unknown;
    // With a list of 1.10 and a client of 1.9 the readers get IsLeftOut for what they don't know;
    // with an equal or older list they get Fails.
    ObjectTemplate::AddReaders(App::Get().Assets, NumbersOf(listVersion) > NumbersOf(initVersion) ? IsLeftOut : Fails);
    // For 1.9 and 1.10 both dots stand at 1 and both begin with "1", so they fit. 2.0 has its dot
    // there, too, but another first number, and in 10.1 the dot stands elsewhere. Without a dot in
    // the client's version nothing fits.
    const size_t dot = initVersion.find('.');
    return dot != initVersion.npos && dot == listVersion.find('.')
        && initVersion.starts_with(listVersion.substr(0, dot));
}

bool PatchScene::PrepareDownloader()
{
    DLCDownloadManager* const manager = DLCDownloadManager::Instance();
    // An earlier attempt's ended with its list.
    if (_hDownloader < 0 || !manager->IsExistDownloader(_hDownloader))
        _hDownloader = manager->CreateDownloader("base");
    if (_hDownloader < 0)
        return false;
    manager->SetDownloaderCfg(_hDownloader, { .concurrentDownloadCnt = 5 });
    if (ApplicationManager::Instance()->IsSupportedSystemFont())
        manager->DeleteBundle(_hDownloader, "base/font");
    return true;
}

// Two entries of the list may name one file, of which one is stored already.
static float ProgressOf(const DLCDownloader& downloader, const DLCData& data)
{
    const auto* const info = downloader.DownloadInfoDict().Find(data.fileName);
    return info ? info->progress : 0;
}

void PatchScene::OnPatchProgress(DLCDownloader* downloader)
{
    // Adds up the progress of all files and splits the sum: 1, 1 and 0.5 give 2.5, shown as 2
    // files and a bar at 0.5. A whole sum such as 3 would leave the bar at 0, so it is shown as
    // full, except at the very start, when the sum is 0.
    float sum = 0;
    for (const DLCData& data : downloader->DownloadList())
        sum += ProgressOf(*downloader, data);
    const float fraction = std::fmod(sum, 1.0f);
    Loading::Instance()->UpdatePatchProgress(
        sum != 0 && fraction == 0 ? 1 : fraction, int32_t(sum), int32_t(downloader->DownloadList().size()));
}

// Ends an attempt in one of two states and tells the loading screen of either. A null downloader
// counts as a failure.
void PatchScene::OnResult(DLCDownloader* downloader)
{
    if (downloader && downloader->Result == DLCDownloadResultType::kSucceeded) {
        _isSuccessPatch = PatchState::kSucceeded;
    } else {
        _isSuccessPatch = PatchState::kFailed;
        AskToRetry();
    }
    Loading::Instance()->OnPatchCompleted(_isSuccessPatch == PatchState::kSucceeded);
}

void PatchScene::OnNativePluginEvent(const std::string&, const NativePluginData& eventData)
{
    const auto value = [&](const char* name) {
        const auto member = eventData.find(name);
        return member == eventData.end() ? std::string() : member->second;
    };
    // A tag that is missing or not a number is read as 0.
    const auto tag = NativePluginTag(ParseNumber<int32_t>(value("tag")).value_or(0));
    const std::string caption = value("caption");
    if (tag == NativePluginTag::UpdatePelnarPokerApp && caption == "OK") {
        const std::string& server = HostSetup::Get().Server;
        Desktop::Get().OpenInBrowser(
            (server.empty() ? std::string(AppInfo::WebServer) : server) + "/appURL/HOLDEM/url.php");
        AskForUpdate(); // for when the player comes back without one
    } else if (tag == NativePluginTag::RetryPatch && caption == "Yes" && _hasStartFailed) {
        // After a failed start the stored content itself is in question, so the whole stage starts
        // again instead of LoadResources alone.
        DLCRepository::DoubtAll();
        Stage::StartAgain();
    } else if (tag == NativePluginTag::RetryPatch && caption == "Yes") {
        // Without this LoadResources would return at once, as the state is still kFailed.
        _isSuccessPatch = PatchState::kPatch;
        StartRoutine(LoadResources());
    } else if (tag == NativePluginTag::RetryPatch || tag == NativePluginTag::UpdatePelnarPokerApp) {
        App::Get().Quit(); // there is nothing else on the screen
    }
}
