#pragma once
#include <map>
#include <set>

#include "data/patch/DLCData.h"
#include "engine/basics/OrderedMap.h"
#include "engine/core/Component.h"

class DLCManager;

enum class DLCDownloadStateType { kReady, kDownloading, kFinished };
enum class DLCDownloadResultType { kReady, kSucceeded, kFailed };

// Fetches a list of bundles into the repository, several at once, and registers them with the bundle manager. What is
// stored with the listed checksum is not fetched again. The first failure ends the whole download.
class DLCDownloader : public Component {
public:
    struct DownloaderCfg {
        bool isSkipAlreadyDownloaded = false; // what an earlier run of this downloader has fetched
        bool isCanSelfDestroyWhenSucceeded = false;
        int32_t concurrentDownloadCnt = 0;
    };
    struct DLCDownloadInfo {
        DLCDownloadStateType state = DLCDownloadStateType::kReady;
        DLCDownloadResultType result = DLCDownloadResultType::kReady;
        float progress = 0; // 0 to 1
        DLCData dlcData;
        bool isUpdatedNew = false; // fetched by this download
    };
    using Report = std::function<void(DLCDownloader* downloader)>;
    using Finished = std::function<void(bool succeeded, int downloadQueueIndex)>;

    DownloaderCfg downloaderCfg;
    DLCDownloadStateType State = DLCDownloadStateType::kReady;
    DLCDownloadResultType Result = DLCDownloadResultType::kReady;

    void Init(std::string cdnRootUrl, DLCManager* dlcManager, DLCDataPackage dlcDataPakcage);

    // --- what to fetch
    // The content list's bundles whose name begins so; all for an empty text.
    void BuildDownloadList(const std::string& bundleNameBeginPattern, bool isAdd);
    void AddDLC(const DLCData& data) { InsertDLC(int(_downloadList.size()), data); }
    void AddDLC(const std::string& bundleName) { InsertDLC(int(_downloadList.size()), bundleName); }
    void InsertDLC(int index, const DLCData& data);
    void InsertDLC(int index, const std::string& bundleName);
    void CreateDownloadInfo(const DLCData& data);
    void DeleteBundle(const std::string& bundleName);
    DLCDownloader& CreateDownloaderWithFailed();
    // Takes the stored ones out and gives them to versionedList.
    const std::vector<DLCData>& FilterVersionedFromDownloadList(std::vector<DLCData>& versionedList);

    // --- the download; timeoutSec counts for all of it
    Routine StartDownload(Report onProgress, Report onResult, float timeoutSec);

    const std::vector<DLCData>& DownloadList() const { return _downloadList; }
    const OrderedMap<std::string, DLCDownloadInfo>& DownloadInfoDict() const { return _downloadInfoDict; } // by file
    const std::vector<DLCDownloadInfo>& SucceededList() const { return _succeededList; }
    const std::vector<DLCDownloadInfo>& FailedList() const { return _failedList; }
    const std::string& CdnRootUrl() const { return _cdnRootUrl; }

private:
    struct Ending;

    Routine DownloadDownlistFromCDN(Report onProgress, float timeoutSec);
    void BeginNext(const Report& onProgress);
    Routine Download(int downloadQueueIndex, DLCData data, Report onProgress, Finished onFinished);
    Routine Fetch(DLCData data, Report onProgress);
    void OnFinished(bool succeeded, int downloadQueueIndex);
    void StopRunning();
    Routine RegisterStored();
    DLCDownloadInfo& InfoOf(const DLCData& data);
    double Elapsed() const;

    std::string _cdnRootUrl;
    Ref<DLCManager> _dlcManager;
    DLCDataPackage _dlcDataPakcage;
    std::vector<DLCData> _downloadList;
    OrderedMap<std::string, DLCDownloadInfo> _downloadInfoDict;
    std::vector<DLCDownloadInfo> _succeededList, _failedList;
    double _timeSinceBeginningDownload = 0; // real time since the app's start

    // Of the request loop; the numbers are places in the list.
    int _next = 0;
    std::set<int> _finished;
    std::map<int, RoutineHandle> _running;
    bool _hasFailed = false;
};
