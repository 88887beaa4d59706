/*
 * Writes given-up logins to a table and trims it to the newest. Nothing is held in memory, so a
 * failed change is logged and not made up for later.
 */
#include "data/user/DeletedLoginData.h"

#include "base/log/LogWriter.h"
#include "engine/time/WallClock.h"

void DeletedLoginData::MigrateData(uint32_t, uint32_t, const std::string&, const std::string&)
{
    Try("DeletedLoginData", [this] {
        NonQuery("create table if not exists deleted_user_login"
                 " (user_id varchar primary key, login_type varchar, acc_key varchar, reg_date varchar)");
    });
}

void DeletedLoginData::Insert(const std::string& loginType, const std::string& uniqueId, const std::string& accessKey)
{
    Try("DeletedLoginData Insert", [&] {
        // The user id is the key, so giving up the same one again replaces its row, date included.
        NonQuery("insert or replace into deleted_user_login (user_id, login_type, acc_key, reg_date)"
                 " values (?, ?, ?, ?)",
            uniqueId, loginType, accessKey, WallClock::Now().Print("yyyy-MM-dd HH:mm:ss"));
    });
}

void DeletedLoginData::DeleteRemainingUpTo(int32_t lastCount)
{
    // A limit of 0 would empty the whole archive, so it is refused. A negative one means no limit
    // to SQLite and deletes nothing.
    if (lastCount == 0) {
        LogWriter::WriteWarningAll(
            "[UserData] checkout lastCount using  DeletedLoginData DeleteRemainingUpTo. lastCount: 0");
        return;
    }
    Try("DeletedLoginData DeleteRemainingUpTo", [&] {
        // With 5 rows and a lastCount of 3, the inner query names the 3 latest and the other 2 go.
        // Dates compare correctly as text because they run from year to second in fixed widths.
        NonQuery("delete from deleted_user_login where user_id not in"
                 " (select user_id from deleted_user_login order by reg_date desc limit ?)",
            lastCount);
    });
}

void DeletedLoginData::Clear()
{
    Try("DeletedLoginData DeleteAllData", [this] { NonQuery("delete from deleted_user_login"); });
}
