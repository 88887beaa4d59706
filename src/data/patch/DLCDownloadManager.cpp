/*
 * Fetches the content list, turns it into a DLCDataPackage and runs downloaders for it, while
 * DLCManager loads the assets. A list passes through FetchList, InstallFetched and
 * SetDLCDataPackage, which replaces _dlcPackage and its decryptor and ends what was begun under
 * the former list. Callers know downloaders by number only. A downloader is given the list when it
 * is made, so CreateDownloader belongs after a successful DownloadDLCDataPackage.
 */
#include "data/patch/DLCDownloadManager.h"

#include "base/resource/ResourceLoader.h"
#include "base/text/Util.h"
#include "base/web/WWWRequester.h"
#include "data/patch/AssetBundleBuilderConst.h"
#include "data/patch/DLCManager.h"
#include "engine/basics/Numbers.h"
#include "engine/basics/Text.h"
#include "engine/codec/Md5.h"
#include "engine/core/ComponentInfo.h"
#include "engine/device/HostSetup.h"
#include "engine/files/Files.h"

// The number the next downloader will get, not the one given last. Being static, it goes on
// counting if the component is made anew.
int32_t DLCDownloadManager::_lastHandle = 0;

void DLCDownloadManager::Describe(ComponentInfo& info)
{
    info.Field("DownloadRepoType", &DLCDownloadManager::DownloadRepoType);
    info.Field("IsUsingTestCdnUrl", &DLCDownloadManager::IsUsingTestCdnUrl);
    info.Field("AssetBundleCdnUrl", &DLCDownloadManager::AssetBundleCdnUrl);
    info.Field("AssetBundleCdnUrlTest", &DLCDownloadManager::AssetBundleCdnUrlTest);
    info.Field("AssetBundleVersion", &DLCDownloadManager::AssetBundleVersion);
}

void DLCDownloadManager::OnCreated()
{
    SingletonComponent::OnCreated();
    _dlcManager = &Object().AddComponent<DLCManager>();
    // Must be set before MakeRootUrl, which puts it into the address.
    AssetBundlePlatform = "Android";
    _cdnRootUrl = MakeRootUrl();
    ResourceLoader::Instance()->bundles = this;
}

// Version "1.2.3" on server S gives "S/1_2_3/Android/". The slash at the end matters, as file
// names are appended directly. Shipped content is used without a version or platform folder.
std::string DLCDownloadManager::MakeRootUrl() const
{
    const HostSetup& setup = HostSetup::Get();
    if (DownloadRepoType == RepositoryType::kStreamingAssets)
        return Util::GetFileURL(setup.Folders.Shipped + "/");
    std::string version = AssetBundleVersion;
    std::replace(version.begin(), version.end(), '.', '_');
    const std::string& configured = IsUsingTestCdnUrl ? AssetBundleCdnUrlTest : AssetBundleCdnUrl;
    // A server from the host setup goes before both configured ones, test or not.
    const std::string& server = setup.Server.empty() ? configured : setup.Server;
    return server + "/" + version + "/" + AssetBundlePlatform + "/";
}

// --- the content list

struct DLCDownloadManager::Fetched {
    // What Fetch leaves behind: Text on success, otherwise Error. It is shared between the asking
    // routine and the one that waits for it.
    std::string Text, Error;
    bool IsNotFound = false;
};

// Takes its arguments by value because the routine may outlive the caller's variables. Failures
// end up in fetched and are not thrown.
Routine DLCDownloadManager::Fetch(std::string url, float timeoutSec, std::shared_ptr<Fetched> fetched)
{
    static constexpr std::string_view kFile = "file://";
    // Local files are read at once, without the requester; a failure there sets Error but not
    // IsNotFound.
    if (url.starts_with(kFile)) {
        try {
            fetched->Text = AsText(Files::ReadAll(url.substr(kFile.size())));
        } catch (const std::exception& error) {
            fetched->Error = error.what();
        }
        co_return;
    }
    const auto onAnswer = [fetched](const std::shared_ptr<WWWRequest>& request) {
        if (!request->IsValid()) {
            fetched->Error = "timeout or unknown";
        } else if (request->IsError()) {
            fetched->Error = request->GetErrorMessage();
            // The status is only looked for in the message text. A 403 counts as not found just
            // like a 404.
            fetched->IsNotFound =
                fetched->Error.find("403") != std::string::npos || fetched->Error.find("404") != std::string::npos;
        } else {
            fetched->Text = request->GetText();
        }
    };
    co_await WWWRequester::Instance()->CallCoroutine(url, onAnswer, timeoutSec);
}

// Begins the request before the list is needed. The next FetchList picks up this answer instead of
// asking again, and its own timeout then has no effect.
void DLCDownloadManager::AskAhead(float timeoutSec)
{
    const std::string url = _cdnRootUrl + AssetBundleBuilderConst::DlcDataFile;
    LogWriter::WriteInfoAll("[DLCDownloader] DLCData try download.. Url: {}", url);
    _ahead = std::make_shared<Fetched>();
    // Not as a routine of this component, which ends all of them when a list is removed.
    _asking = WWWRequester::Instance()->StartRoutine(Fetch(url, timeoutSec, _ahead));
}

RoutineOf<DLCDownloadManager::Fetched> DLCDownloadManager::FetchList(float timeoutSec)
{
    if (!_ahead)
        AskAhead(timeoutSec);
    // Taken out before waiting, so one answer serves one call and a later call asks anew. The
    // local pointer keeps the result alive meanwhile.
    const std::shared_ptr<Fetched> fetched = std::exchange(_ahead, nullptr);
    co_await _asking;
    co_return std::move(*fetched);
}

// Fetches and installs a list, then reports one result: kInvalidURL for a missing list,
// kFailedDecoding for one that came but couldn't be read, kFailed for anything else that went
// wrong.
Routine DLCDownloadManager::DownloadDLCDataPackage(ListResult onResult, std::string dlcDataKey, float timeoutSec)
{
    const Fetched fetched = co_await FetchList(timeoutSec);

    PackageDownloadResultType result = PackageDownloadResultType::kFailed;
    // A list has its version on a line of its own, so text without a line break can't be one. This
    // also covers the empty text of a failed request.
    if (!fetched.IsNotFound && fetched.Text.find('\n') != std::string::npos) {
        InstallFetched(fetched.Text, dlcDataKey);
        // InstallFetched doesn't throw or return anything; whether there is a package now tells
        // how it went.
        if (_dlcPackage) {
            LogWriter::WriteInfoAll(
                "[DLCDownloader] DLCData download succeeded. DLC Count: {}", _dlcPackage->dlcDatas.size());
            result = PackageDownloadResultType::kSucceeded;
        } else {
            LogWriter::WriteInfoAll("[DLCDownloader] DLCData download failed. _dlcPackage is null. DownloadType: "
                                    "kFailedDecoding");
            result = PackageDownloadResultType::kFailedDecoding;
        }
    } else {
        // A failed fetch goes through here too, so downloads begun under the former list end with
        // it.
        SetDLCDataPackage("");
        LogWriter::WriteInfoAll("[DLCDownloader] DLCData download failed: {}", fetched.Error);
        if (fetched.IsNotFound)
            result = PackageDownloadResultType::kInvalidURL;
    }
    if (onResult)
        onResult(result);
}

// The version stands in front of the enciphered rest.
void DLCDownloadManager::InstallFetched(const std::string& text, const std::string& key)
{
    try {
        // Without a key the text is taken as it came.
        if (key.empty())
            return SetDLCDataPackage(text);
        // The caller has made sure that there is a line break.
        const size_t lineEnd = text.find('\n');
        Kuv::Common::DESCrypt cipher;
        cipher.SetKey(AsBytes(key));
        const std::string body = cipher.Decrypt(std::string_view(text).substr(lineEnd + 1));
        // Puts the plain version line back in front, so that the parser sees the same layout as in
        // a list that was never enciphered: version first, then what the deciphered body holds.
        SetDLCDataPackage(std::string(Trim(text.substr(0, lineEnd))) + "\r\n" + body);
    } catch (const std::exception&) {
        // A body that can't be deciphered and a number that can't be read both end here, and the
        // caller finds no package.
        SetDLCDataPackage("");
    }
}

void DLCDownloadManager::SetDLCDataPackage(const std::string& rawDlcData)
{
    // Downloads stop before their downloaders are destroyed, and the handles are forgotten last.
    // Handles given out earlier are unknown from here on.
    StopAllRoutines();
    for (DLCDownloader* const downloader : Object().GetComponents<DLCDownloader>())
        downloader->Destroy();
    _downloaderDict.clear();
    _downloadingJob.clear();

    _rawDlcDataPackage.clear();
    _decryptor.reset();
    // Emptied before parsing, because the parser may throw: the former list must not stay behind
    // with its decryptor gone.
    _dlcPackage.reset();
    _dlcPackage = ParseRawToDLCData(rawDlcData);
    if (!_dlcPackage)
        return;
    _rawDlcDataPackage = rawDlcData;
    // The parser sets encKey in each package it returns, so it can be read without a check.
    SetEncryptKey(*_dlcPackage->encKey);
}

// Lines end in "\n", "\r\n", "\r" or, from some editors, "\r\r".
static std::vector<std::string_view> SplitLines(std::string_view text)
{
    // "a\r\rb" gives "a" and "b", but "a\n\nb" gives "a", an empty line and "b". The rest after
    // the last break is added even when empty, so there is at least one line.
    std::vector<std::string_view> lines;
    for (size_t end; (end = text.find_first_of("\r\n")) != text.npos;) {
        lines.push_back(text.substr(0, end));
        const std::string_view next = text.substr(end, 2);
        text.remove_prefix(end + (next == "\r\n" || next == "\r\r" ? 2 : 1));
    }
    lines.push_back(text);
    return lines;
}

// Throws instead of using a default, so a single bad number gives up the whole list.
template <class T> static T Require(std::optional<T> value)
{
    return value ? *value : throw std::invalid_argument("[DLCDownloader] a number or flag of the list can't be read");
}

// Expects the version, the editor version and the key on the first three lines, then one bundle a
// line up to a blank line or the end. Blank text and a wrong number of fields give nullopt; fewer
// than three lines or an unreadable number throw.
std::optional<DLCDataPackage> DLCDownloadManager::ParseRawToDLCData(std::string_view rawDLCData)
{
    if (Trim(rawDLCData).empty())
        return std::nullopt;
    const std::vector<std::string_view> lines = SplitLines(rawDLCData);
    DLCDataPackage package;
    package.version = Trim(lines[0]);
    if (lines.size() > 1)
        package.editorVersion = Trim(lines[1]);
    package.encKey = Trim(lines.at(2));
    package.digest = Md5(AsBytes(rawDLCData));
    // Anything after the first blank line is ignored.
    for (size_t i = 3; i < lines.size() && !Trim(lines[i]).empty(); ++i) {
        // Empty fields are kept, since a bundle without dependencies still has to come to nine
        // fields. "b:f:3:99:c:true:false::h" has an empty eighth one.
        const std::vector<std::string_view> fields = SplitKeepingEmpty(lines[i], ":");
        if (fields.size() != 9) {
            LogWriter::WriteErrorAll("[DLCDownloader] Invalid a raw DLCData");
            return std::nullopt;
        }
        package.dlcDatas.push_back({ .bundleName = std::string(fields[0]),
            .fileName = std::string(fields[1]),
            .bundleVersion = Require(ParseNumber<int32_t>(fields[2])),
            .bundleCrc = Require(ParseNumber<uint32_t>(fields[3])),
            .checksum = std::string(fields[4]),
            .isEncrypted = Require(ParseBool(fields[5])),
            .isCompressed = Require(ParseBool(fields[6])),
            .depenBundleFileNames = std::string(fields[7]),
            .typeTreeHash = std::string(fields[8]) });
    }
    return package;
}

// An empty key leaves no decryptor at all, which is how a list without encryption is told apart.
void DLCDownloadManager::SetEncryptKey(const std::string& decryptKey)
{
    _decryptor.reset();
    if (!decryptKey.empty())
        _decryptor.emplace().SetKey(AsBytes(decryptKey));
}

// Searches by the name on the server, not by bundleName, and returns a copy that stays valid when
// the list is replaced.
std::optional<DLCData> DLCDownloadManager::GetDLCData(const std::string& file) const
{
    if (!_dlcPackage)
        return std::nullopt;
    const auto found = std::ranges::find(_dlcPackage->dlcDatas, file, &DLCData::fileName);
    return found == _dlcPackage->dlcDatas.end() ? std::nullopt : std::optional(*found);
}

std::optional<std::string> DLCDownloadManager::GetVersion() const
{
    return _dlcPackage ? std::optional(_dlcPackage->version) : std::nullopt;
}

std::optional<std::string> DLCDownloadManager::GetEditorVersion() const
{
    return _dlcPackage ? std::optional(_dlcPackage->editorVersion) : std::nullopt;
}

// --- downloads

DLCDownloader* DLCDownloadManager::FindDownloader(int hDownloader) const
{
    // An unknown handle gives null, which callers have to check.
    const auto downloader = _downloaderDict.find(hDownloader);
    return downloader == _downloaderDict.end() ? nullptr : downloader->second.Get();
}

// Makes a downloader for the bundles that match the pattern and returns its handle. Without a list
// it works on an empty one.
int DLCDownloadManager::CreateDownloader(const std::string& bundleNameBeginPattern)
{
    DLCDownloader& downloader = Object().AddComponent<DLCDownloader>();
    downloader.Init(_cdnRootUrl, _dlcManager.Get(), _dlcPackage.value_or(DLCDataPackage()));
    downloader.BuildDownloadList(bundleNameBeginPattern, false);
    const int32_t handle = _lastHandle;
    // Starts again at 0 after INT32_MAX, as adding one there would overflow.
    _lastHandle = handle == INT32_MAX ? 0 : handle + 1;
    _downloaderDict[handle] = &downloader;
    return handle;
}

void DLCDownloadManager::RemoveDownloader(int hDownloader)
{
    if (DLCDownloader* const downloader = FindDownloader(hDownloader))
        downloader->Destroy();
    else
        LogWriter::WriteInfoAll("[DLCDownloader] Downloader has been removed. handle: {}", hDownloader);
    // Erased in either case, so an entry whose downloader is already gone doesn't stay.
    _downloaderDict.erase(hDownloader);
}

static void LogMissing(int hDownloader)
{
    LogWriter::WriteInfoAll("[DLCDownloader] Downloader not found. handle: {}", hDownloader);
}

bool DLCDownloadManager::SetDownloaderCfg(int hDownloader, const DLCDownloader::DownloaderCfg& cfg)
{
    DLCDownloader* const downloader = FindDownloader(hDownloader);
    if (downloader)
        downloader->downloaderCfg = cfg;
    else
        LogMissing(hDownloader);
    return downloader;
}

void DLCDownloadManager::DeleteBundle(int hDownloader, const std::string& bundleName)
{
    // Throws std::out_of_range for an unknown handle, where the other methods log it.
    _downloaderDict.at(hDownloader)->DeleteBundle(bundleName);
}

// The return value only tells whether the downloader was found; how the download went comes
// through onResult. To wait for the end, use job, which stays empty if no routine could be
// started.
bool DLCDownloadManager::StartDownload(int hDownloader, DLCDownloader::Report onProgress,
    DLCDownloader::Report onResult, float timeoutSec, RoutineHandle& job)
{
    job = {};
    DLCDownloader* const downloader = FindDownloader(hDownloader);
    if (!downloader) {
        LogMissing(hDownloader);
        return false;
    }
    const RoutineHandle download =
        StartRoutine(downloader->StartDownload(std::move(onProgress), std::move(onResult), timeoutSec));
    if (download) {
        _downloadingJob[hDownloader] = download;
        // The caller gets the routine that waits for the download, so once it has run to its end
        // the entry in _downloadingJob is gone as well.
        job = StartRoutine(ForgetWhenEnded(hDownloader, download));
    }
    return true;
}

// Clears the entry at the end of a download, so that a later StopDownload finds nothing to stop.
Routine DLCDownloadManager::ForgetWhenEnded(int hDownloader, RoutineHandle download)
{
    co_await download;
    _downloadingJob.erase(hDownloader);
}

void DLCDownloadManager::StopDownload(int hDownloader)
{
    const auto job = _downloadingJob.find(hDownloader);
    if (job == _downloadingJob.end())
        return;
    // First the routines that the downloader runs itself, then the one started for it on this
    // component: stopping either doesn't reach the other, as they belong to different components.
    if (DLCDownloader* const downloader = FindDownloader(hDownloader))
        downloader->StopAllRoutines();
    StopRoutine(job->second);
}

// --- assets of the bundles

Asset<AssetObject> DLCDownloadManager::Load(const std::string& bundleName, const std::string& assetName, AssetKind type)
{
    return _dlcManager->Load(bundleName, assetName, type);
}

std::vector<Asset<AssetObject>> DLCDownloadManager::LoadAll(const std::string& bundleName, AssetKind type)
{
    return _dlcManager->LoadAll(bundleName, type);
}

Routine DLCDownloadManager::LoadAsync(
    std::string bundleName, std::string assetName, AssetKind type, AssetProgress onProgress, AssetLoaded onLoaded)
{
    // Hands back DLCManager's own routine, so the caller is the one to start or await it.
    return _dlcManager->LoadAsync(
        std::move(bundleName), std::move(assetName), type, std::move(onProgress), std::move(onLoaded));
}

void DLCDownloadManager::Unload(const std::string& bundleName, bool isAllObjects)
{
    _dlcManager->Unload(bundleName, isAllObjects);
}

// The argument has no effect here: DLCManager is given false either way.
void DLCDownloadManager::UnloadAll(bool) { _dlcManager->UnloadAll(false); }
