#pragma once
#include <map>

#include "base/resource/IAssetRepository.h"
#include "base/shared/SingletonComponent.h"
#include "base/text/DESCrypt.h"
#include "data/patch/DLCDownloader.h"

class DLCManager;

// The content server's client: fetches the list of its bundles, runs downloaders by their handles, and loads assets
// from what is there.
class DLCDownloadManager : public SingletonComponent<DLCDownloadManager>, public IAssetRepository {
public:
    static void Describe(ComponentInfo& info);

    enum class RepositoryType { kInternet, kStreamingAssets }; // the content server, or files shipped with the app
    enum class PackageDownloadResultType { kInvalidURL, kFailedDecoding, kFailed, kSucceeded };
    using ListResult = std::function<void(PackageDownloadResultType result)>;

    // Set with the scene object.
    RepositoryType DownloadRepoType = RepositoryType::kInternet;
    bool IsUsingTestCdnUrl = false;
    std::string AssetBundleCdnUrl, AssetBundleCdnUrlTest; // without a "/" at the end
    std::string AssetBundleVersion = "1.0"; // names the server's folder
    std::string AssetBundlePlatform;

    // --- the content list
    bool IsInitDLCDataPackage() const { return !_rawDlcDataPackage.empty(); }
    // Ends all downloads: their handles are void from now on. An empty text removes the list.
    void SetDLCDataPackage(const std::string& rawDlcData);
    // None for a list that is empty or has an entry with missing fields; throws on other nonsense.
    static std::optional<DLCDataPackage> ParseRawToDLCData(std::string_view rawDLCData);
    // Asks for the list already now, for the next download of it.
    void AskAhead(float timeoutSec);
    // Fetches, deciphers and installs the list. Without a key it is taken as it comes.
    Routine DownloadDLCDataPackage(ListResult onResult, std::string dlcDataKey, float timeoutSec);
    std::optional<DLCData> GetDLCData(const std::string& file) const;
    std::optional<std::string> GetVersion() const;
    std::optional<std::string> GetEditorVersion() const;
    void SetEncryptKey(const std::string& decryptKey);
    const std::optional<Kuv::Common::DESCrypt>& GetDecryptor() const { return _decryptor; }

    // --- downloads
    int CreateDownloader(const std::string& bundleNameBeginPattern);
    bool IsExistDownloader(int hDownloader) const { return FindDownloader(hDownloader) != nullptr; }
    void RemoveDownloader(int hDownloader);
    bool SetDownloaderCfg(int hDownloader, const DLCDownloader::DownloaderCfg& cfg);
    void DeleteBundle(int hDownloader, const std::string& bundleName);
    // The job ends with the download. False when there is no such downloader.
    bool StartDownload(int hDownloader, DLCDownloader::Report onProgress, DLCDownloader::Report onResult,
        float timeoutSec, RoutineHandle& job);
    void StopDownload(int hDownloader);

    // --- assets of the bundles
    Asset<AssetObject> Load(
        const std::string& bundleName, const std::string& assetName, AssetKind type = AssetKind::Any) override;
    std::vector<Asset<AssetObject>> LoadAll(const std::string& bundleName, AssetKind type = AssetKind::Any) override;
    Routine LoadAsync(std::string bundleName, std::string assetName, AssetKind type, AssetProgress onProgress,
        AssetLoaded onLoaded) override;
    void Unload(const std::string& bundleName, bool isAllObjects);
    // What was loaded stays, whatever the flag says.
    void UnloadAll(bool isAllObjects);

protected:
    void OnCreated() override;

private:
    std::string MakeRootUrl() const;
    DLCDownloader* FindDownloader(int hDownloader) const;
    Routine ForgetWhenEnded(int hDownloader, RoutineHandle download);
    struct Fetched;
    RoutineOf<Fetched> FetchList(float timeoutSec);
    static Routine Fetch(std::string url, float timeoutSec, std::shared_ptr<Fetched> fetched);
    void InstallFetched(const std::string& text, const std::string& key);

    Ref<DLCManager> _dlcManager;
    std::string _cdnRootUrl; // ends in "/"
    std::shared_ptr<Fetched> _ahead; // none when nobody has asked
    RoutineHandle _asking;
    std::string _rawDlcDataPackage;
    std::optional<DLCDataPackage> _dlcPackage;
    std::optional<Kuv::Common::DESCrypt> _decryptor;
    std::map<int, Ref<DLCDownloader>> _downloaderDict;
    std::map<int, RoutineHandle> _downloadingJob;
    static int32_t _lastHandle;
};
