#pragma once
#include <map>
#include <optional>

#include "base/shared/SingletonComponent.h"
#include "data/patch/DLCData.h"
#include "engine/basics/Bytes.h"
#include "engine/core/Bundle.h"
#include "engine/core/WorkerTask.h"
#include "engine/files/DraftFile.h"

// The downloaded bundles on this device. Each lies in a folder named by the list's checksum, which may be any name:
// "_data" holds its bytes, "_sum" their CRC-32 as they were received, "_info" its record. The record is written last,
// so a bundle without one was never whole. "_other" is there when the checksum, as an MD5, means other bytes.
class DLCRepository : public SingletonComponent<DLCRepository> {
public:
    static void Describe(ComponentInfo& info);

    struct DLCInfo {
        std::string dlcFileName; // as the content list names it
        std::string hash;
        std::string regDate; // local time of the last use, as REG_DATE_FORMAT
        int64_t size = 0; // bytes
    };
    static constexpr char REG_DATE_FORMAT[] = "yyMMddHHmmss";
    static constexpr int64_t MAX_DISK_SPACE_BYTES = int64_t(1) << 31;

    int32_t expirationDelaySec = -1; // since the last use; -1 keeps all

    // A bundle that arrives piece by piece, on any thread. It counts from its record on.
    class Arrival {
    public:
        explicit Arrival(const std::string& folder);
        void Add(ByteView piece);
        void Finish(); // waits for the disk

    private:
        const std::string _folder;
        DraftFile _data;
        uint32_t _sum = 0;
    };

    // Reads all that is stored, on another thread, for the next DropDamaged.
    void BeginToCheck();
    // Whatever isn't as it was received.
    Routine DropDamaged();
    // Learns what is stored. Drops what is broken or expired and, beyond the cap, what was unused the longest.
    void Initialize();
    void CleanCache();

    // A server may have answered with something else. Where most checksums mean their bytes, the other bundles are no
    // longer versioned, so that they are fetched again; once for each list, which goes by its digest.
    void Doubt(const std::vector<DLCData>& bundles, const std::string& list);
    // The next Doubt is of all bundles: the game can't start with them. Once for each list, while the process lives.
    static void DoubtAll() { s_doubtsAll = true; }
    // What was doubted serves on when it can't be fetched. False when there is nothing.
    bool Trust(const std::string& hash);

    void Delete(const std::string& dlcFileName, const std::string& hash);

    bool IsVersioned(const std::string& dlcFileName, const std::string& hash) const;
    // Stores a bundle. Throws when the disk refuses, or when the checksum is not the name of a folder.
    void Write(const std::string& dlcFileName, const std::string& hash, ByteView bytes);
    std::optional<DLCInfo> WriteDLCInfo(const std::string& dlcFileName, const std::string& hash, ByteView bytes);
    // For a bundle that arrives piece by piece: first its bytes…
    std::shared_ptr<Arrival> Receive(const std::string& hash);
    // …then, when they are in place, its record; none when they aren't.
    std::optional<DLCInfo> WriteDLCInfo(const std::string& dlcFileName, const std::string& hash);
    // What is used stays the longest. Written once a day, on another thread. False when it isn't stored.
    bool MarkAsUsed(const std::string& dlcFileName, const std::string& hash);

    std::optional<DLCInfo> GetDLCInfo(const std::string& hash) const;
    // None when it isn't stored; the first also when it isn't a bundle.
    std::shared_ptr<const Bundle> GetAssetBundle(const std::string& dlcFileName, const std::string& hash) const;
    using BundleRequest = WorkerTask<std::shared_ptr<const Bundle>>;
    std::shared_ptr<BundleRequest> GetAssetBundleAsync(const std::string& dlcFileName, const std::string& hash) const;

    std::string GetInfoPath(const std::string& hash) const { return GetFolder(hash) + "/_info"; }
    std::string GetDataPath(const std::string& hash) const { return GetFolder(hash) + "/_data"; }
    uint64_t maximumAvailableDiskSpace();

protected:
    void OnCreated() override;

private:
    std::string GetFolder(const std::string& hash) const;
    std::string GetOtherPath(const std::string& hash) const { return GetFolder(hash) + "/_other"; }
    std::optional<std::string> FindFault(const std::string& hash, const std::optional<DLCInfo>& info) const;
    void DropBeyondCap(std::vector<DLCInfo> infos);

    static inline bool s_doubtsAll = false;
    static inline std::string s_listDoubtedWhole;

    std::string _rootPath; // ends in "/"
    std::shared_ptr<WorkerTask<std::vector<std::string>>> _check; // gives the folders of what is damaged
    int64_t _maximumAvailableDiskSpace = MAX_DISK_SPACE_BYTES;
    std::map<std::string, std::map<std::string, DLCInfo>> _cachedDlcInfos; // by file name, then checksum
};
