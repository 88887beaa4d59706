#include "data/UserData.h"

#include "base/LogWriter.h"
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
    _userDB.Create(folder + "/user.db");
    _userDB.Query("pragma journal_mode=wal").Read(); // a change waits for the disk once instead of three times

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
    for (IUserData* const table : tables)
        table->Init();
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
        LogWriter::WriteWarningAll("[UserData] UserData identifier was overlapped. identifier: " + identifier);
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
