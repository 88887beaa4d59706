/*
 * Remembers the last login of each type in a map and a table, and moves given-up logins to the
 * archive. Init fills the map, and GetData reads from it alone. SetLastLogin and
 * ChangeGuestUserType change the map first and then the file, so StoreRest can later write from
 * the map what failed. Save and Archive run inside the Try or Store of their callers. Both map and
 * table hold one entry for a login type and one for a user id.
 */
#include "data/user/LastLoginData.h"

#include "base/log/LogWriter.h"
#include "data/user/DeletedLoginData.h"
#include "data/user/TutorialData.h"
#include "engine/basics/Numbers.h"

void LastLoginData::MigrateData(uint32_t, uint32_t, const std::string&, const std::string&)
{
    Try("LastLoginData", [this] {
        NonQuery("create table if not exists last_user_login"
                 " (login_type varchar primary key, user_id varchar unique, acc_key varchar)");
    });
}

void LastLoginData::Init()
{
    Try("LastLoginData", [this] {
        // A varchar column in SQLite may still hold a null or a blob, so rows with such cells are
        // passed over.
        RowReader rows =
            Query("select login_type, user_id, acc_key from last_user_login where typeof(login_type)='text'"
                  " and typeof(user_id)='text' and typeof(acc_key)='text'");
        while (rows.Read()) {
            const std::string loginType = rows.Get<std::string>(0);
            const Login& login = _dataTable[loginType] = { rows.Get<std::string>(1), rows.Get<std::string>(2) };
            LogWriter::WriteDebugAll("[UserData] lastLoginType={}, userID={}", loginType, login.UniqueId);
        }
    });
}

std::optional<LastLoginData::Login> LastLoginData::GetData(const std::string& loginType) const
{
    const auto login = _dataTable.find(loginType);
    return login == _dataTable.end() ? std::nullopt : std::optional(login->second);
}

// Changes the file only; the callers have taken the login out of the map before. withMarks says
// whether the player's tutorial data go, too.
void LastLoginData::Archive(const std::string& loginType, const Login& login, bool withMarks)
{
    NonQuery("delete from last_user_login where login_type=?", loginType);
    _deletedLoginData.Insert(loginType, login.UniqueId, login.AccessKey);
    // Tutorial data are kept by a numeric player id, so for a user id that isn't a number there is
    // nothing to delete.
    if (const auto playerUid = ParseNumber<uint64_t>(login.UniqueId); playerUid && withMarks)
        _tutorialData.DeleteAll(*playerUid);
}

// Replacing goes by the key and by the unique user_id, so one insert can remove two rows: the old
// one of this type, and that of another type with the same user.
void LastLoginData::Save(const std::string& loginType, const Login& login)
{
    // The same as before costs no wait for the disk.
    NonQuery("insert or replace into last_user_login (login_type, user_id, acc_key) select ?1, ?2, ?3 where not exists"
             " (select 1 from last_user_login where login_type=?1 and user_id=?2 and acc_key=?3)",
        loginType, login.UniqueId, login.AccessKey);
}

// A user id stands in one row only: the table has replaced that of another kind.
void LastLoginData::Remember(const std::string& loginType, const Login& login)
{
    // If "guest" holds user 7 and "mail" now logs in as 7, the guest entry goes. Were both kept,
    // StoreAll would write them in turn and the last one would replace the other.
    std::erase_if(_dataTable, [&](const auto& entry) { return entry.second.UniqueId == login.UniqueId; });
    _dataTable[loginType] = login;
}

void LastLoginData::SetLastLogin(
    const std::string& loginType, const std::string& uniqueId, const std::string& accessKey)
{
    const Login login { uniqueId, accessKey };
    Remember(loginType, login);
    Store("LastLoginData SetLastLogin", [&] { Save(loginType, login); });
}

void LastLoginData::StoreAll()
{
    for (const auto& [loginType, login] : _dataTable)
        Save(loginType, login);
}

void LastLoginData::DeleteData(const std::string& loginType)
{
    // GetData gives a copy, which is still there for Archive after the entry has been erased.
    const auto login = GetData(loginType);
    if (!login)
        return;
    _dataTable.erase(loginType);
    Try("LastLoginData DeleteData", [&] { Archive(loginType, *login, true); });
}

void LastLoginData::ChangeGuestUserType(const std::string& guestUserType, const std::string& afterLoginType,
    const std::string& uniqueId, const std::string& accessKey)
{
    // Fetched before the erase, because the archive needs the guest's old id and access key.
    const auto guest = GetData(guestUserType);
    const Login login { uniqueId, accessKey };
    _dataTable.erase(guestUserType);
    Remember(afterLoginType, login);
    // In one: killed in between, the player would have no login left.
    Store("LastLoginData ChangeGuestUserType", [&] {
        // A guest 7 who goes on as user 7 keeps the tutorial data; if the new login is user 9,
        // those of 7 are deleted.
        if (guest)
            Archive(guestUserType, *guest, guest->UniqueId != uniqueId);
        // Comes after Archive, whose delete goes by login type and would take the new row as well
        // if both types were the same.
        Save(afterLoginType, login);
    });
}

void LastLoginData::Clear()
{
    // The map keeps its logins if the delete fails, as the rows are then still there. The archive
    // isn't touched.
    if (Try("LastLoginData DeleteAllData", [this] { NonQuery("delete from last_user_login"); }))
        _dataTable.clear();
}
