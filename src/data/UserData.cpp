#include "data/UserData.h"

#include "base/log/LogWriter.h"
#include "data/user/DeletedLoginData.h"
#include "data/user/DeviceData.h"
#include "data/user/ExperienceCounterData.h"
#include "data/user/LastLoginData.h"
#include "data/user/OptionData.h"
#include "data/user/TutorialData.h"
#include "engine/basics/Numbers.h"
#include "engine/core/App.h"
#include "engine/device/HostSetup.h"
#include "engine/files/Files.h"

std::unique_ptr<OptionData> UserData::option;
std::unique_ptr<DeviceData> UserData::device;
std::unique_ptr<TutorialData> UserData::tutorial;
std::unique_ptr<DeletedLoginData> UserData::deletedLoginData;
std::unique_ptr<LastLoginData> UserData::lastLogin;
std::unique_ptr<ExperienceCounterData> UserData::expCounter;
kuvbase::GameDB UserData::_userDB;

static const std::string kAside = ".damaged"; // behind the name of a file that was set aside

void UserData::Create()
{
    // These are there even when the file can't be opened; nothing is stored then.
    option = std::make_unique<OptionData>(_userDB);
    device = std::make_unique<DeviceData>(_userDB);
    tutorial = std::make_unique<TutorialData>(_userDB);
    deletedLoginData = std::make_unique<DeletedLoginData>(_userDB);
    lastLogin = std::make_unique<LastLoginData>(_userDB, *deletedLoginData, *tutorial);
    expCounter = std::make_unique<ExperienceCounterData>(_userDB);
    const std::vector<IUserData*> tables { option.get(), device.get(), tutorial.get(), deletedLoginData.get(),
        lastLogin.get(), expCounter.get() };

    const Callback reset = &Reset;
    if (App::IsRunning() && !App::Get().OnEnd.Has(reset))
        App::Get().OnEnd.Add(reset);

    // It holds the keys that log the player in.
    const std::string& folder = HostSetup::Get().Folders.Data;
    Files::CreatePrivateFolder(folder);
    const std::string path = folder + "/user.db";
    const bool isNew = OpenOrSetAside(path);

    _userDB.AllOrNothing([&] {
        std::vector<std::string> foundNames;
        RowReader names = _userDB.Query("select tbl_name from sqlite_master where type='table'");
        while (names.Read())
            foundNames.push_back(names.Get<std::string>(0));
        names.Close();

        DropSurplusVersions(tables, foundNames);
        for (IUserData* const table : tables)
            table->Create(foundNames);
    });
    if (isNew)
        TakeOver(path + kAside);
    for (IUserData* const table : tables)
        table->Init();
}

void UserData::Open(const std::string& path)
{
    _userDB.Create(path);
    const auto begin = [] {
        _userDB.Query("pragma journal_mode=wal").Read(); // a change waits for the disk once instead of three times
        RowReader faults = _userDB.Query("pragma quick_check(1)");
        if (faults.Read() && faults.Get<std::string>(0) != "ok")
            throw DamagedDatabase(faults.Get<std::string>(0));
    };
    try {
        begin();
    } catch (const DamagedDatabase&) {
        throw;
    } catch (const std::exception& error) {
        // The disk is full. Alone with its file, SQLite needs no other one beside it to read.
        LogWriter::WriteWarningAll("[UserData] user.db can only be read: {}", error.what());
        _userDB.Create(path);
        _userDB.Query("pragma locking_mode=exclusive").Read();
        begin();
    }
}

// True when the file was damaged and is a new one now. What else goes wrong throws, and leaves it as it is.
bool UserData::OpenOrSetAside(const std::string& path)
{
    try {
        Open(path);
        return false;
    } catch (const DamagedDatabase& error) {
        LogWriter::WriteErrorAll("[UserData] user.db is damaged: {}", error.what());
    }
    _userDB.Release();
    Files::Delete(path + "-shm");
    for (const char* const part : { "-wal", "" }) { // in this order: the new file must not find the old one's changes
        Files::Delete(path + kAside + part);
        if (Files::Exists(path + part))
            Files::Rename(path + part, path + kAside + part);
    }
    Open(path);
    return true;
}

// Whatever rows of the damaged file can still be read.
void UserData::TakeOver(const std::string& path)
{
    const auto attempt = [](const std::function<void()>& work) {
        try {
            work();
            return true;
        } catch (const std::exception& error) {
            LogWriter::WriteWarningAll("[UserData] part of the old user.db is lost: {}", error.what());
            return false;
        }
    };
    if (!attempt([&] { _userDB.NonQuery("attach ? as old", path); }))
        return;
    for (const IUserData* const table : std::initializer_list<const IUserData*> {
             lastLogin.get(), option.get(), device.get(), tutorial.get(), deletedLoginData.get() }) {
        const std::string& name = table->GetTableName();
        const auto copy = [&name](const char* order) {
            RowReader rows = _userDB.Query("select rowid from old." + name + " order by rowid " + order);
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
}

// Of a table that is there in several versions the newest stays.
void UserData::DropSurplusVersions(const std::vector<IUserData*>& tables, std::vector<std::string>& foundNames)
{
    for (const IUserData* const table : tables) {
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
