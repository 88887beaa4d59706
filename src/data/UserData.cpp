#include "data/UserData.h"

#include "base/log/LogWriter.h"
#include "data/GameDB.h"
#include "data/user/DeletedLoginData.h"
#include "data/user/DeviceData.h"
#include "data/user/ExperienceCounterData.h"
#include "data/user/LastLoginData.h"
#include "data/user/OptionData.h"
#include "data/user/TutorialData.h"
#include "engine/basics/Numbers.h"
#include "engine/core/App.h"
#include "engine/device/HostSetup.h"
#include "engine/files/DraftFile.h"
#include "engine/files/Files.h"

std::unique_ptr<OptionData> UserData::option;
std::unique_ptr<DeviceData> UserData::device;
std::unique_ptr<TutorialData> UserData::tutorial;
std::unique_ptr<DeletedLoginData> UserData::deletedLoginData;
std::unique_ptr<LastLoginData> UserData::lastLogin;
std::unique_ptr<ExperienceCounterData> UserData::expCounter;
kuvbase::GameDB UserData::_userDB;

static const std::string kRepaired = ".repaired"; // behind the name of a whole file that is about to take its place
static const std::string kCopy = ".copy";
static const std::string kParts[] { "-wal", "-shm", "-journal", kCopy, kCopy + "-wal" }; // what may lie beside the file

void UserData::Create()
{
    // These are there even when the file can't be opened; nothing is stored then.
    option = std::make_unique<OptionData>(_userDB);
    device = std::make_unique<DeviceData>(_userDB);
    tutorial = std::make_unique<TutorialData>(_userDB);
    deletedLoginData = std::make_unique<DeletedLoginData>(_userDB);
    lastLogin = std::make_unique<LastLoginData>(_userDB, *deletedLoginData, *tutorial);
    expCounter = std::make_unique<ExperienceCounterData>(_userDB);

    const Callback reset = &Reset;
    if (App::IsRunning() && !App::Get().OnEnd.Has(reset))
        App::Get().OnEnd.Add(reset);

    // It holds the keys that log the player in.
    const std::string& folder = HostSetup::Get().Folders.Data;
    Files::CreatePrivateFolder(folder);
    try {
        OpenOrRepair(folder + "/user.db");
    } catch (const UnavailableDatabase&) {
        Release(); // a new guest's login must not replace the one in the file
        throw;
    } catch (const std::exception& error) {
        // A full disk has no room for the tables of a new file; StoreRest makes them later.
        LogWriter::WriteWarningAll("[UserData] {}", error.what());
    }
    for (IUserData* const table : Tables())
        table->Init();
}

std::vector<IUserData*> UserData::Tables()
{
    return { option.get(), device.get(), tutorial.get(), deletedLoginData.get(), lastLogin.get(), expCounter.get() };
}

void UserData::OpenOrRepair(const std::string& path)
{
    std::vector<std::string> places(std::begin(kParts), std::end(kParts));
    places.insert(places.end(), { "", kRepaired });
    for (const std::string& place : places) {
        if (Files::IsFolder(path + place))
            Files::PutAside(path + place);
    }
    PutRepairedInPlace(path);
    _userDB.Create(":memory:");
    CreateTables();
    const std::vector<std::string> columns = Columns();
    try {
        Open(path);
        CreateTables();
        CheckColumns(columns);
    } catch (const DamagedDatabase& error) {
        LogWriter::WriteErrorAll("[UserData] user.db is damaged: {}", error.what());
        Repair(path);
    }
}

void UserData::Open(const std::string& path)
{
    _userDB.Create(path);
    try {
        _userDB.NonQuery("pragma journal_mode=wal"); // changes go to a log beside the file
        _userDB.NonQuery("pragma synchronous=normal"); // and wait for the disk only when they move into the file
        _userDB.NonQuery("pragma wal_checkpoint(truncate)");
    } catch (const DamagedDatabase&) {
        throw;
    } catch (const std::exception& error) {
        // The disk is full. Alone with its file, SQLite needs no other one beside it to read.
        LogWriter::WriteWarningAll("[UserData] user.db can only be read: {}", error.what());
        _userDB.Create(path);
        _userDB.NonQuery("pragma locking_mode=exclusive");
    }
    // Unlike quick_check it compares tables with their indices, by which settings are looked up.
    RowReader faults = _userDB.Query("pragma integrity_check(1)");
    if (faults.Read() && faults.Get<std::string>(0) != "ok")
        throw DamagedDatabase(faults.Get<std::string>(0));
    if (_userDB.IsReadOnly())
        throw DamagedDatabase("it can't be written");
}

void UserData::CreateTables()
{
    _userDB.AllOrNothing([] {
        std::vector<std::string> foundNames;
        RowReader names = _userDB.Query("select tbl_name from sqlite_master where type='table'");
        while (names.Read())
            foundNames.push_back(names.Get<std::string>(0));
        names.Close();

        DropSurplusVersions(foundNames);
        for (IUserData* const table : Tables())
            table->Create(foundNames);
    });
}

// Each as "user_option.code", in the order of their names.
std::vector<std::string> UserData::Columns()
{
    std::vector<std::string> columns;
    RowReader rows = _userDB.Query("select tables.name || '.' || columns.name from sqlite_master tables,"
                                   " pragma_table_info(tables.name) columns where tables.type='table' order by 1");
    while (rows.Read())
        columns.push_back(rows.Get<std::string>(0));
    return columns;
}

// SQLite finds nothing wrong with a name.
void UserData::CheckColumns(const std::vector<std::string>& expected)
{
    const std::vector<std::string> found = Columns();
    if (!std::ranges::includes(found, expected))
        throw DamagedDatabase("a column has another name");
}

// The damaged file stays until a whole one can take its place. When the disk has no room for that, this run goes on
// with what was read, and the next one repairs.
void UserData::Repair(const std::string& path)
{
    _userDB.Create(":memory:");
    CreateTables();
    TakeOver(path);
    try {
        const std::string copy = path + kCopy;
        CopyWithNewFirstPage(path, copy);
        TakeOver(copy);
        _userDB.CopyTo(copy, {});
        DraftFile whole(path + kRepaired);
        whole.Add(Files::ReadAll(copy));
        whole.Flush();
        whole.Finish();
        PutRepairedInPlace(path);
    } catch (const std::exception& error) {
        LogWriter::WriteWarningAll("[UserData] user.db can't be repaired yet: {}", error.what());
        return;
    }
    Open(path);
}

// Can be cut off anywhere: the next start goes on with it.
void UserData::PutRepairedInPlace(const std::string& path)
{
    if (!Files::Exists(path + kRepaired))
        return;
    for (const std::string& part : kParts) // of the old one
        Files::Delete(path + part);
    if (Files::Exists(path))
        Files::PutAside(path);
    Files::Rename(path + kRepaired, path);
}

// The first page says where the tables lie, which is the same in each file that this client makes. Damaged, it hides
// all of them.
void UserData::CopyWithNewFirstPage(const std::string& path, const std::string& copy)
{
    _userDB.CopyTo(copy, {});
    const Bytes whole = Files::ReadAll(copy);
    Bytes file = Files::ReadAll(path);
    constexpr size_t kPage = 4096, kPageCount = 28;
    if (file.size() > kPage) {
        std::copy_n(whole.begin(), kPage, file.begin());
        std::fill_n(file.begin() + kPageCount, 4, 0); // then the file's size counts
    }
    Files::WriteAll(copy, file);
    if (Files::Exists(path + "-wal"))
        Files::Copy(path + "-wal", copy + "-wal");
}

// Whatever rows of the damaged file can still be read.
void UserData::TakeOver(const std::string& path)
{
    const auto attempt = [](const std::function<void()>& work) {
        try {
            work();
            return true;
        } catch (const UnavailableDatabase&) {
            throw;
        } catch (const std::exception& error) {
            LogWriter::WriteWarningAll("[UserData] part of the old user.db is lost: {}", error.what());
            return false;
        }
    };
    _userDB.NonQuery("pragma locking_mode=exclusive"); // needs no room on the disk
    _userDB.NonQuery("pragma writable_schema=on"); // opens also what lacks pages, or has tables that make no sense
    attempt([&] { _userDB.NonQuery("attach ? as old", path); });
    for (const IUserData* const table : Tables()) {
        const std::string& name = table->GetTableName();
        const auto copy = [&name](const char* order) {
            RowReader rows = _userDB.Query("select rowid from old." + name + " not indexed order by rowid " + order);
            while (rows.Read()) {
                _userDB.NonQuery("insert or ignore into main." + name + " select * from old." + name + " where rowid=?",
                    rows.Get<int64_t>(0));
            }
        };
        // From the other end, too, when a page in between is damaged.
        if (!attempt([&] { copy("asc"); }))
            attempt([&] { copy("desc"); });
    }
    attempt([] { _userDB.NonQuery("detach old"); });
    _userDB.NonQuery("pragma writable_schema=off");
}

// Of a table that is there in several versions the newest stays.
void UserData::DropSurplusVersions(std::vector<std::string>& foundNames)
{
    for (const IUserData* const table : Tables()) {
        const std::string& identifier = table->GetTableIdentifier();
        const auto versionOf = [&](const std::string& name) {
            return ParseNumber<uint32_t>(name.substr(name.find(identifier) + identifier.size())).value_or(0);
        };
        std::vector<std::string> versions;
        for (const std::string& name : foundNames) {
            if (name.find(identifier) != name.npos)
                versions.push_back(name);
        }
        if (versions.size() < 2)
            continue;
        LogWriter::WriteWarningAll("[UserData] UserData identifier was overlapped. identifier: {}", identifier);
        std::stable_sort(versions.begin(), versions.end(),
            [&](const std::string& a, const std::string& b) { return versionOf(a) > versionOf(b); });
        for (size_t i = 1; i < versions.size(); ++i) {
            std::erase(foundNames, versions[i]);
            _userDB.DropTable(versions[i]);
        }
    }
}

void UserData::Release() { _userDB.Release(); }

void UserData::StoreRest()
{
    for (IUserData* const table : Tables()) {
        if (table)
            table->StoreRest();
    }
}

void UserData::Settle()
{
    if (!_userDB.IsOpen())
        return;
    try {
        _userDB.NonQuery("pragma wal_checkpoint(truncate)");
    } catch (const std::exception& error) {
        LogWriter::WriteWarningAll("[UserData] The changes stay in the log: {}", error.what());
    }
}

void UserData::CopyWithoutKeys(const std::string& path)
{
    _userDB.CopyTo(path,
        { "update last_user_login set acc_key=''", "update deleted_user_login set acc_key=''",
            "update user_device set value='' where code='PushDeviceToken'" });
}

void UserData::DeleteUserData()
{
    deletedLoginData->Clear();
    lastLogin->Clear();
    device->Clear();
    option->Clear();
    tutorial->Clear();
}

// The next app in this process begins anew.
void UserData::Reset()
{
    Release();
    expCounter = nullptr;
    lastLogin = nullptr;
    deletedLoginData = nullptr;
    tutorial = nullptr;
    device = nullptr;
    option = nullptr;
}
