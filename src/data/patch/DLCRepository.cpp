/*
 * Stores bundles on the disk, one folder to a checksum, and keeps in _cachedDlcInfos, by file name
 * and then checksum, those that count as stored. A new bundle goes through Receive, Add, Finish
 * and WriteDLCInfo, and counts only after the last of these. Before a download DropDamaged clears
 * away broken folders, Initialize reads the rest into the cache and drops what is faulty, expired
 * or beyond the disk cap, and Doubt takes out those to be fetched again. IsVersioned and the
 * opening of bundles ask only the cache.
 */
#include "data/patch/DLCRepository.h"

#include <fstream>

#include "engine/basics/Text.h"
#include "engine/codec/Crc32.h"
#include "engine/codec/JsonValue.h"
#include "engine/codec/Md5.h"
#include "engine/core/ComponentInfo.h"
#include "engine/device/HostSetup.h"
#include "engine/files/Files.h"
#include "engine/time/WallClock.h"

static LocalDateTime Now() { return WallClock::Now(); }

static std::optional<LocalDateTime> ParseRegDate(const std::string& text)
{
    try {
        return LocalDateTime::Parse(text, DLCRepository::REG_DATE_FORMAT);
    } catch (const std::exception&) {
        return std::nullopt;
    }
}

static std::string Print(const DLCRepository::DLCInfo& info)
{
    JsonValue record(JsonValue::Object {});
    record.Set("dlcFileName", info.dlcFileName);
    record.Set("hash", info.hash);
    record.Set("regDate", info.regDate);
    record.Set("size", info.size);
    return record.Write();
}

void DLCRepository::Describe(ComponentInfo& info)
{
    info.Field("expirationDelaySec", &DLCRepository::expirationDelaySec);
    info.Field("_maximumAvailableDiskSpace", &DLCRepository::_maximumAvailableDiskSpace);
}

void DLCRepository::OnCreated()
{
    SingletonComponent::OnCreated();
    _rootPath = HostSetup::Get().Folders.Data + "/_DlcRepo/";
    Files::CreateFolder(_rootPath);
}

std::string DLCRepository::GetFolder(const std::string& hash) const { return Files::ChildPath(_rootPath, hash); }

uint64_t DLCRepository::maximumAvailableDiskSpace()
{
    // Cast as it is, -1 would become the largest number there is and so no cap at all. The setting
    // is replaced in place, so this is logged once.
    if (_maximumAvailableDiskSpace < 0) {
        LogWriter::WriteErrorAll("[DLCRepository] _maximumAvailableDiskSpace < 0");
        _maximumAvailableDiskSpace = MAX_DISK_SPACE_BYTES;
    }
    return uint64_t(_maximumAvailableDiskSpace);
}

// --- damage

// Lists from other builds may name their bundles by something else.
static bool IsMd5(const std::string& hash)
{
    return hash.size() == 32 && hash.find_first_not_of("0123456789abcdef") == hash.npos;
}

// In pieces: memory for whole bundles would cost much more time than reading them.
static uint32_t SumOf(const std::string& path)
{
    std::ifstream file(path, std::ios::binary);
    std::vector<char> piece(256 * 1024);
    uint32_t sum = 0;
    // The last read fails for want of bytes, but gcount still gives what came: 600 KB go in as
    // 256, 256 and 88.
    while (file) {
        file.read(piece.data(), std::streamsize(piece.size()));
        sum = Crc32(AsBytes({ piece.data(), size_t(file.gcount()) }), sum);
    }
    return sum;
}

static bool IsDamaged(const std::string& folder)
{
    const std::string data = folder + "/_data", sum = folder + "/_sum", hash = Files::LastComponent(folder);
    try {
        if (!Bundle::Open(data))
            return true; // also when it came so: another answer may be better
        const bool hasSum = Files::Exists(sum);
        // A fitting _sum settles it. Otherwise the MD5 of the bytes has to be the folder's name.
        // Without a _sum, and with a name that is no MD5, there is nothing to compare and the
        // bundle passes.
        if (hasSum && AsText(Files::ReadAll(sum)) == std::to_string(SumOf(data)))
            return false;
        // Older clients stored only what fitted the list's checksum; and a run may end between the bytes and their sum.
        return (hasSum || IsMd5(hash)) && hash != Md5(Files::ReadAll(data));
    } catch (const std::exception&) {
        return true; // the disk can't read it any more
    }
}

void DLCRepository::BeginToCheck()
{
    // The root is copied, so the worker doesn't touch this object. It only finds the damaged
    // folders; DropDamaged deletes them.
    _check = std::make_shared<WorkerTask<std::vector<std::string>>>([root = _rootPath] {
        std::vector<std::string> folders = Files::ListFolders(root);
        std::erase_if(folders, [](const std::string& folder) { return !IsDamaged(folder); });
        return folders;
    });
}

Routine DLCRepository::DropDamaged()
{
    if (!_check)
        BeginToCheck();
    const auto check = std::exchange(_check, nullptr);
    co_await check;
    for (const std::string& folder : check->Result()) {
        LogWriter::WriteWarningAll(
            "[DLCRepository] A stored bundle is damaged. hash: {}", Files::LastComponent(folder));
        // The cache isn't told, so Initialize has to come after this.
        Files::DeleteTree(folder);
    }
}

// --- doubt

// False when it stands there already, or the disk is full.
static bool Note(const std::string& list, const std::string& path)
{
    // True only when the list was written just now, so the same list doesn't doubt a bundle twice
    // in a row. On a full disk the answer is false, or the bundle would be fetched again at each
    // start.
    try {
        if (Files::Exists(path) && AsText(Files::ReadAll(path)) == list)
            return false;
        Files::WriteText(path, list);
        return true;
    } catch (const std::exception&) {
        return false;
    }
}

// Takes bundles out of the cache, not off the disk: IsVersioned then denies them and they are
// fetched again, while Trust can bring them back if that fails.
void DLCRepository::Doubt(const std::vector<DLCData>& bundles, const std::string& list)
{
    const bool isAll = std::exchange(s_doubtsAll, false) && std::exchange(s_listDoubtedWhole, list) != list;
    std::vector<DLCData> stored = bundles, others;
    std::erase_if(stored, [this](const DLCData& one) { return !IsVersioned(one.fileName, one.checksum); });
    std::ranges::copy_if(stored, std::back_inserter(others),
        [this](const DLCData& one) { return !IsMd5(one.checksum) || Files::Exists(GetOtherPath(one.checksum)); });
    // A few odd ones are doubted, many mean a list of another kind. With 10 stored, 4 are doubted
    // (8 < 10) and 5 are left alone (10 >= 10). With none stored it ends here too.
    if (isAll)
        others = stored;
    else if (others.size() * 2 >= stored.size())
        return; // this list names its bundles by something else
    for (const DLCData& one : others) {
        if (isAll || Note(list, GetOtherPath(one.checksum)))
            _cachedDlcInfos[one.fileName].erase(one.checksum);
    }
}

bool DLCRepository::Trust(const std::string& hash)
{
    // Goes by the record and the size alone and doesn't read the bundle's bytes. The entry is put
    // back under the file name in the record.
    const std::optional<DLCInfo> info = GetDLCInfo(hash);
    if (FindFault(hash, info))
        return false;
    _cachedDlcInfos[info->dlcFileName][hash] = *info;
    return true;
}

// --- what is there

void DLCRepository::Initialize()
{
    _cachedDlcInfos.clear();
    const LocalDateTime now = Now();
    std::vector<DLCInfo> infos;
    for (const std::string& folder : Files::ListFolders(_rootPath)) {
        const std::string hash = Files::LastComponent(folder);
        const std::optional<DLCInfo> info = GetDLCInfo(hash);
        // This test comes first because it refuses a date that can't be parsed, and the next one
        // reads the date unasked. There -1 means no expiry, and as MarkAsUsed renews the date, the
        // delay counts from the last use.
        if (const auto fault = FindFault(hash, info)) {
            LogWriter::WriteErrorAll("[DLCRepository] {}", *fault);
            Files::DeleteTree(folder);
        } else if (expirationDelaySec != -1 && now - *ParseRegDate(info->regDate) > expirationDelaySec) {
            Files::DeleteTree(folder);
        } else {
            _cachedDlcInfos[info->dlcFileName][hash] = *info;
            infos.push_back(*info);
        }
    }
    DropBeyondCap(std::move(infos));
}

std::optional<std::string> DLCRepository::FindFault(const std::string& hash, const std::optional<DLCInfo>& info) const
{
    if (!info)
        return "info == null. hash: " + hash;
    if (info->size < 0)
        return "invalid size. dlcFileName: " + info->dlcFileName + ", size: " + std::to_string(info->size);
    if (info->hash != hash)
        return "hash.Equals(info.hash) == false. dlcFileName: " + info->dlcFileName;
    if (!ParseRegDate(info->regDate))
        return "invalid RegDate. dlcFileName: " + info->dlcFileName + ", regDate: " + info->regDate;
    // The machine's power went, or the run ended while the bundle was being deleted.
    const std::string data = GetDataPath(hash);
    if (!Files::Exists(data) || Files::Size(data) < uint64_t(info->size))
        return "_data is not whole. dlcFileName: " + info->dlcFileName;
    return std::nullopt;
}

void DLCRepository::DropBeyondCap(std::vector<DLCInfo> infos)
{
    // Newest first. The dates are compared as text, which works because they begin with year,
    // month and day in two digits each: "251231" is less than "260101".
    std::stable_sort(
        infos.begin(), infos.end(), [](const DLCInfo& a, const DLCInfo& b) { return a.regDate > b.regDate; });
    const uint64_t cap = maximumAvailableDiskSpace();
    uint64_t total = 0;
    for (const DLCInfo& info : infos) {
        // Dropped ones count too, so after the first one beyond the cap all older ones go. With a
        // cap of 100 and sizes 60, 50 and 10 only the 60 stays, as 110 and 120 are over.
        total += uint64_t(info.size);
        if (total <= cap)
            continue;
        Delete(info.dlcFileName, info.hash);
    }
}

void DLCRepository::CleanCache()
{
    _cachedDlcInfos.clear();
    _check = nullptr;
    for (const std::string& folder : Files::ListFolders(_rootPath))
        Files::DeleteTree(folder);
}

void DLCRepository::Delete(const std::string& dlcFileName, const std::string& hash)
{
    _cachedDlcInfos[dlcFileName].erase(hash);
    Files::DeleteTree(GetFolder(hash));
}

std::optional<DLCRepository::DLCInfo> DLCRepository::GetDLCInfo(const std::string& hash) const
{
    Bytes text;
    try {
        text = Files::ReadAll(GetInfoPath(hash));
    } catch (const std::exception&) {
        return std::nullopt; // it isn't there, or can't be read
    }
    const std::optional<JsonValue> record = JsonValue::Parse(AsText(text));
    if (!record || !record->AsObject())
        return std::nullopt;
    // The fields aren't judged here but in FindFault. A size that can't be read becomes 0 and
    // passes there.
    return DLCInfo { (*record)["dlcFileName"].Text(), (*record)["hash"].Text(), (*record)["regDate"].Text(),
        (*record)["size"].Number<int64_t>().value_or(0) };
}

bool DLCRepository::IsVersioned(const std::string& dlcFileName, const std::string& hash) const
{
    // Nothing counts as stored before Initialize, Trust or a write has filled the cache, whatever
    // lies on the disk.
    const auto versions = _cachedDlcInfos.find(dlcFileName);
    return versions != _cachedDlcInfos.end() && versions->second.contains(hash);
}

std::shared_ptr<const Bundle> DLCRepository::GetAssetBundle(
    const std::string& dlcFileName, const std::string& hash) const
{
    return IsVersioned(dlcFileName, hash) ? Bundle::Open(GetDataPath(hash)) : nullptr;
}

std::shared_ptr<DLCRepository::BundleRequest> DLCRepository::GetAssetBundleAsync(
    const std::string& dlcFileName, const std::string& hash) const
{
    return IsVersioned(dlcFileName, hash)
        ? std::make_shared<BundleRequest>([path = GetDataPath(hash)] { return Bundle::Open(path); })
        : nullptr;
}

// --- storing

DLCRepository::Arrival::Arrival(const std::string& folder)
    : _folder(folder)
    , _data(folder + "/_data")
{
}

void DLCRepository::Arrival::Add(ByteView piece)
{
    _data.Add(piece);
    // Carried on from piece to piece, so "ab" and "cd" give the sum of "abcd", which SumOf later
    // finds in the file.
    _sum = Crc32(piece, _sum);
}

void DLCRepository::Arrival::Finish()
{
    _data.Flush();
    _data.Finish();
    // After the bytes: if a run ends in between, the sum is missing or doesn't fit, and IsDamaged
    // goes by the MD5.
    Files::ReplaceFile(_folder + "/_sum", AsBytes(std::to_string(_sum)));
    const std::string other = _folder + "/_other";
    // _other marks bytes whose MD5 isn't the folder's name. One that is there already is kept,
    // since it may hold the list that Note wrote.
    if (Md5(Files::ReadAll(_folder + "/_data")) == Files::LastComponent(_folder))
        Files::DeleteTree(other);
    else if (!Files::Exists(other))
        Files::WriteText(other, "");
}

void DLCRepository::Write(const std::string& dlcFileName, const std::string& hash, ByteView bytes)
{
    WriteDLCInfo(dlcFileName, hash, bytes);
}

std::shared_ptr<DLCRepository::Arrival> DLCRepository::Receive(const std::string& hash)
{
    const std::string folder = GetFolder(hash);
    Files::CreateFolder(folder);
    return std::make_shared<Arrival>(folder);
}

std::optional<DLCRepository::DLCInfo> DLCRepository::WriteDLCInfo(
    const std::string& dlcFileName, const std::string& hash, ByteView bytes)
{
    const auto bundle = Receive(hash);
    bundle->Add(bytes);
    bundle->Finish();
    return WriteDLCInfo(dlcFileName, hash);
}

std::optional<DLCRepository::DLCInfo> DLCRepository::WriteDLCInfo(
    const std::string& dlcFileName, const std::string& hash)
{
    const std::string dataPath = GetDataPath(hash);
    if (!Files::Exists(dataPath)) {
        LogWriter::WriteErrorAll("[DLCRepository] File.Exists(dataPath) == false. dataPath: {}", dataPath);
        return std::nullopt;
    }
    const std::optional<DLCInfo> known = IsVersioned(dlcFileName, hash) ? GetDLCInfo(hash) : std::nullopt;
    const int64_t size = known ? known->size : int64_t(Files::Size(dataPath));
    const DLCInfo info { dlcFileName, hash, Now().Print(REG_DATE_FORMAT), size };
    Files::ReplaceFile(GetInfoPath(hash), AsBytes(Print(info)));
    return _cachedDlcInfos[dlcFileName][hash] = info;
}

bool DLCRepository::MarkAsUsed(const std::string& dlcFileName, const std::string& hash)
{
    if (!IsVersioned(dlcFileName, hash)) {
        LogWriter::WriteErrorAll(
            "[DLCRepository] IsVersioned(dlcFileName, hash) == false. dlcFileName: {}", dlcFileName);
        return false;
    }
    DLCInfo& info = _cachedDlcInfos[dlcFileName][hash];
    const std::string now = Now().Print(REG_DATE_FORMAT);
    static constexpr size_t kDay = std::string_view("yyMMdd").size();
    // The record is written at most once a day: a second use on 260314 finds the same first six
    // characters.
    if (info.regDate.substr(0, kDay) == now.substr(0, kDay))
        return true;
    info.regDate = now;
    // The record is printed here, so the worker needs nothing of the cache, whose entry may be
    // gone when it runs.
    Workers::Do([path = GetInfoPath(hash), record = Print(info)] {
        try {
            Files::ReplaceFile(path, AsBytes(record));
        } catch (const std::exception&) {
            // The disk is full, or the bundle has gone.
        }
    });
    return true;
}
