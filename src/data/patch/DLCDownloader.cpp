/*
 * Brings a list of bundles onto the disk: StartDownload first takes out what the repository
 * already holds, then runs a loop that looks round once a frame and starts a Download routine
 * whenever there is a free place. Each of these fetches one bundle, registers it with the manager
 * if that went well, and answers through OnFinished. The loop and its jobs share _next, _finished,
 * _running and _hasFailed by places in _downloadList, so the list has to keep its order meanwhile.
 * Init comes first, then the list and downloaderCfg, then StartDownload.
 */
#include "data/patch/DLCDownloader.h"

#include "base/log/LogWriter.h"
#include "data/patch/DLCManager.h"
#include "data/patch/DLCRepository.h"
#include "engine/basics/Numbers.h"
#include "engine/basics/Text.h"
#include "engine/core/App.h"
#include "engine/web/WebRequest.h"

static void Tell(const DLCDownloader::Report& report, DLCDownloader* downloader)
{
    if (report)
        report(downloader);
}

// The downloader gets its own copy of the content list, so one installed later doesn't reach it.
// The root is joined to file names as it is and has to end in "/".
void DLCDownloader::Init(std::string cdnRootUrl, DLCManager* dlcManager, DLCDataPackage dlcDataPakcage)
{
    _cdnRootUrl = std::move(cdnRootUrl);
    _dlcManager = dlcManager;
    _dlcDataPakcage = std::move(dlcDataPakcage);
    _downloadList.clear();
    _downloadInfoDict.Clear();
    _succeededList.clear();
    _failedList.clear();
    State = DLCDownloadStateType::kReady;
    Result = DLCDownloadResultType::kReady;
}

// --- what to fetch

void DLCDownloader::BuildDownloadList(const std::string& bundleNameBeginPattern, bool isAdd)
{
    if (!isAdd) {
        _downloadList.clear();
        _downloadInfoDict.Clear();
    }
    for (const DLCData& data : _dlcDataPakcage.dlcDatas) {
        if (data.bundleName.starts_with(bundleNameBeginPattern))
            AddDLC(data);
    }
}

void DLCDownloader::InsertDLC(int index, const DLCData& data)
{
    if (index < 0 || size_t(index) > _downloadList.size()) {
        LogWriter::WriteWarningAll("[DLCDownloader] invalid index in DLCDownloader Insert()");
        return;
    }
    // One listed already keeps its place and its checksum, whatever the new entry says.
    const auto isSame = [&](const DLCData& one) { return one.bundleName == data.bundleName; };
    if (std::any_of(_downloadList.begin(), _downloadList.end(), isSame))
        return;
    _downloadList.insert(_downloadList.begin() + index, data);
    CreateDownloadInfo(data);
}

void DLCDownloader::InsertDLC(int index, const std::string& bundleName)
{
    for (const DLCData& data : _dlcDataPakcage.dlcDatas) {
        if (data.bundleName == bundleName)
            return InsertDLC(index, data);
    }
}

void DLCDownloader::CreateDownloadInfo(const DLCData& data)
{
    _downloadInfoDict.Set(data.fileName, { .dlcData = data });
}

void DLCDownloader::DeleteBundle(const std::string& bundleName)
{
    const auto bundle = std::find_if(
        _downloadList.begin(), _downloadList.end(), [&](const DLCData& data) { return data.bundleName == bundleName; });
    if (bundle == _downloadList.end())
        return;
    // The record goes first, as its key is read through the iterator that erase makes invalid.
    _downloadInfoDict.Remove(bundle->fileName);
    _downloadList.erase(bundle);
}

// The new downloader sits on the same scene object. Its downloaderCfg has the defaults, so the
// caller has to set concurrentDownloadCnt: with 0 the loop starts nothing and runs into its
// timeout.
DLCDownloader& DLCDownloader::CreateDownloaderWithFailed()
{
    DLCDownloader& downloader = Object().AddComponent<DLCDownloader>();
    downloader.Init(_cdnRootUrl, _dlcManager.Get(), _dlcDataPakcage);
    for (const auto& [_, info] : _downloadInfoDict) {
        if (info.result == DLCDownloadResultType::kFailed)
            downloader.AddDLC(info.dlcData);
    }
    return downloader;
}

const std::vector<DLCData>& DLCDownloader::FilterVersionedFromDownloadList(std::vector<DLCData>& versionedList)
{
    const DLCRepository* const repository = DLCRepository::Instance();
    // Backwards, so that an erase doesn't shift the entries still to come. versionedList is added
    // to in that order: from A, B, C with A and C stored it gets C, then A, and B stays.
    for (size_t i = _downloadList.size(); i-- > 0;) {
        const DLCData data = _downloadList[i];
        if (!repository->IsVersioned(data.fileName, data.checksum))
            continue;
        versionedList.push_back(data);
        _downloadList.erase(_downloadList.begin() + int(i));
        _downloadInfoDict.Remove(data.fileName);
    }
    return _downloadList;
}

// Two bundles of one file share its record.
DLCDownloader::DLCDownloadInfo& DLCDownloader::InfoOf(const DLCData& data)
{
    // The record may have gone with another bundle of the same file, through DeleteBundle or the
    // filter.
    if (!_downloadInfoDict.Find(data.fileName))
        CreateDownloadInfo(data);
    return *_downloadInfoDict.Find(data.fileName);
}

// --- the whole download

double DLCDownloader::Elapsed() const { return Clock::RealTime() - _timeSinceBeginningDownload; }

Routine DLCDownloader::StartDownload(Report onProgress, Report onResult, float timeoutSec)
{
    // Only a list that is empty from the start is a failure. One that RegisterStored empties ends
    // in the loop's first turn as a success, with 0 of 0 finished, if time is left.
    if (_downloadList.empty()) {
        State = DLCDownloadStateType::kFinished;
        Result = DLCDownloadResultType::kFailed;
        LogWriter::RaiseException("[DLCDownloader] Download list is empty");
        Tell(onResult, this);
        co_return;
    }
    _timeSinceBeginningDownload = Clock::RealTime();
    LogWriter::WriteInfoAll("[DLCDownloader] Start download. Download DLC Count: {0}, CDN: {1}, BeginningTime: {2}",
        _downloadList.size(), _cdnRootUrl, PrintNumber(float(_timeSinceBeginningDownload)));
    _succeededList.clear();
    _failedList.clear();
    State = DLCDownloadStateType::kDownloading;
    Result = DLCDownloadResultType::kReady;
    try {
        co_await RegisterStored();
        co_await DownloadDownlistFromCDN(onProgress, timeoutSec);
    } catch (const std::exception& error) {
        // The repository can't be read, or be tidied up.
        LogWriter::WriteErrorAll("[DLCDownloader] {}", error.what());
        State = DLCDownloadStateType::kFinished;
        Result = DLCDownloadResultType::kFailed;
    }
    LogWriter::WriteInfoAll(
        "[DLCDownloader] Complete download. ElapsedTimeSinceBeginning: {}", PrintNumber(float(Elapsed())));
    Tell(onResult, this);
    if (Result == DLCDownloadResultType::kSucceeded && downloaderCfg.isCanSelfDestroyWhenSucceeded)
        Destroy();
}

Routine DLCDownloader::RegisterStored()
{
    // The order matters: damaged folders are deleted before Initialize reads the disk into the
    // cache, Doubt then takes entries out of that cache, and only after this does the filter ask
    // it what is stored.
    DLCRepository* const repository = DLCRepository::Instance();
    co_await repository->DropDamaged();
    repository->Initialize();
    repository->Doubt(_downloadList, _dlcDataPakcage.digest);
    std::vector<DLCData> versionedList;
    FilterVersionedFromDownloadList(versionedList);
    for (const DLCData& data : versionedList) {
        _dlcManager->AddDLCInfo(data.bundleName, data);
        repository->MarkAsUsed(data.fileName, data.checksum);
    }
}

// However the loop ends, nothing goes on without it.
struct DLCDownloader::Ending {
    const Ref<DLCDownloader> Downloader;
    ~Ending()
    {
        if (Downloader)
            Downloader->StopRunning();
    }
};

void DLCDownloader::StopRunning()
{
    for (const auto& [_, job] : std::exchange(_running, {}))
        StopRoutine(job);
}

Routine DLCDownloader::DownloadDownlistFromCDN(Report onProgress, float timeoutSec)
{
    const Ending ending { this };
    _hasFailed = false;
    _next = 0;
    _finished.clear();
    // A record that still says kSucceeded makes BeginNext pass its bundle over, so without the
    // flag all are set back and fetched again.
    if (!downloaderCfg.isSkipAlreadyDownloaded) {
        for (auto& [_, info] : _downloadInfoDict)
            info.result = DLCDownloadResultType::kReady;
    }
    for (;;) {
        const int count = int(_downloadList.size());
        const bool isTimeout = !_hasFailed && Elapsed() > timeoutSec;
        if (isTimeout) {
            LogWriter::WriteInfoAll(
                "[DLCDownloader] Timed out! ElapsedTimeSinceBeginning: {}", PrintNumber(float(Elapsed())));
        }
        // All begun isn't enough, as the last ones may still be running: with 5 bundles, _next at
        // 5 and 4 finished, the loop goes on.
        const bool isComplete = _next == count && int(_finished.size()) == count;
        if (_hasFailed || isTimeout || isComplete) {
            State = DLCDownloadStateType::kFinished;
            Result = _hasFailed || isTimeout ? DLCDownloadResultType::kFailed : DLCDownloadResultType::kSucceeded;
            co_return;
        }
        // At most one starts per frame: with 3 places and 5 bundles, three start in the first
        // three turns and the fourth when one of them has ended.
        if (_next < count && int(_running.size()) < downloaderCfg.concurrentDownloadCnt)
            BeginNext(onProgress);
        co_await NextFrame();
    }
}

void DLCDownloader::BeginNext(const Report& onProgress)
{
    const int index = _next++;
    const DLCData data = _downloadList[index];
    DLCDownloadInfo& info = InfoOf(data);
    // Left from an earlier run, or set in this one by another bundle of the same file.
    if (info.result == DLCDownloadResultType::kSucceeded) {
        _finished.insert(index);
        _succeededList.push_back(info);
        return Tell(onProgress, this);
    }
    // LoadDLC hands out an open bundle without a look at its checksum, so the old version has to
    // be closed for the new one to be opened.
    _dlcManager->Unload(data.bundleName, true);
    LogWriter::WriteInfoAll(
        "[DLCDownloader] Start download DLC. Url: {0}, Checksum: {1}, ElapsedTimeSinceBeginning: {2}",
        _cdnRootUrl + data.fileName, data.checksum, PrintNumber(float(Elapsed())));
    info.state = DLCDownloadStateType::kDownloading;
    info.result = DLCDownloadResultType::kReady;
    info.isUpdatedNew = true;
    // The place is taken before the start, because the job may end in its first step. OnFinished
    // then erases it, and as StartRoutine gives no handle, nothing puts it back to block a place
    // for good.
    _running[index] = {};
    const RoutineHandle job = StartRoutine(
        Download(index, data, onProgress, [this](bool succeeded, int finished) { OnFinished(succeeded, finished); }));
    if (job)
        _running[index] = job;
}

void DLCDownloader::OnFinished(bool succeeded, int downloadQueueIndex)
{
    _hasFailed |= !succeeded;
    _finished.insert(downloadQueueIndex);
    _running.erase(downloadQueueIndex);
}

// --- one bundle

// Throws when the bundle is not stored in the end.
Routine DLCDownloader::Fetch(DLCData data, Report onProgress)
{
    DLCRepository* const repository = DLCRepository::Instance();
    const auto bundle = repository->Receive(data.checksum);
    WebOptions options; // the bytes go to the disk as they come
    options.Receive = [bundle](ByteView piece) { bundle->Add(piece); };
    options.AllowFiles = _cdnRootUrl.starts_with("file://");
    const WebRequest request(_cdnRootUrl + data.fileName, std::move(options));
    do {
        co_await NextFrame();
        if (request.IsSent()) {
            InfoOf(data).progress = request.Progress();
            Tell(onProgress, this);
        }
    } while (!request.IsDone());
    if (!request.Error().empty())
        throw std::runtime_error(request.Error());
    const auto finish = std::make_shared<WorkerTask<void>>([bundle] { bundle->Finish(); });
    co_await finish;
    finish->Result();
    // Last, because the record is what makes the folder count: Initialize deletes one that has
    // none.
    if (!repository->WriteDLCInfo(data.fileName, data.checksum))
        throw std::runtime_error("the bundle was not stored");
}

Routine DLCDownloader::Download(int downloadQueueIndex, DLCData data, Report onProgress, Finished onFinished)
{
    std::string error;
    try {
        co_await Fetch(data, onProgress);
    } catch (const std::exception& failure) {
        error = failure.what();
    }
    // The repository may hold the bundle after all, since Doubt only takes it out of the cache. If
    // its record and size are in order, the failed fetch counts as a success.
    if (!error.empty() && DLCRepository::Instance()->Trust(data.checksum)) {
        LogWriter::WriteWarningAll("[DLCDownloader] The stored one is used: {} ({})", error, data.fileName);
        error.clear();
    }
    DLCDownloadInfo& info = InfoOf(data);
    info.state = DLCDownloadStateType::kFinished;
    if (error.empty()) {
        LogWriter::WriteInfoAll(
            "[DLCDownloader] Completed download DLC. Url: {0}, Version: {1}, ElapsedTimeSinceBeginning: {2}",
            data.fileName, data.bundleVersion, PrintNumber(float(Elapsed())));
        _dlcManager->AddDLCInfo(data.bundleName, data);
        info.result = DLCDownloadResultType::kSucceeded;
        info.progress = 1;
        _succeededList.push_back(info);
    } else {
        LogWriter::WriteWarningAll("[DLCDownloader] An error occurred: {} ({}) ", error, data.fileName);
        info.result = DLCDownloadResultType::kFailed;
        _failedList.push_back(info);
    }
    Tell(onProgress, this);
    // Last, so that the bundle's final progress report comes before the loop can end and send the
    // result.
    onFinished(error.empty(), downloadQueueIndex);
}
