/*
 * Keeps tutorial marks in a table of the user database, with one player's marks in a map in front
 * of it. IsCompleted and SetCompleted first go through ReloadIfOther, which refills the map when
 * the uid differs from _lastRequestPlayerUid. Deleting empties the map only once the database has
 * agreed.
 */
#include "data/user/TutorialData.h"

#include "base/log/LogWriter.h"

void TutorialData::MigrateData(uint32_t, uint32_t toVer, const std::string&, const std::string& toTableName)
{
    // The first version had no players, so its marks belong to nobody.
    const char* columns = nullptr;
    if (toVer == 1)
        columns = " (code varchar primary key, is_completed tinyint)";
    else if (toVer == 2)
        columns = " (user_id varchar, code varchar, is_completed tinyint, primary key (user_id, code))";
    // Raising the version given in the constructor needs a branch above; without one no table is
    // made and an error is logged.
    if (columns)
        Try("TutorialData", [&] { NonQuery("create table if not exists " + toTableName + columns); });
    else
        LogWriter::WriteErrorAll("[UserData] not defined migration version using TutorialData toVer: {}", toVer);
}

void TutorialData::Reload(uint64_t playerUid)
{
    if (playerUid == 0)
        return;
    _completedTable.clear();
    // The typeof checks pass over rows whose values are of another type than the getters below
    // read.
    Try("TutorialData", [&] {
        RowReader rows = Query("select code, is_completed from " + GetTableName()
                + " where user_id=? and typeof(code)='text' and typeof(is_completed)='integer'",
            std::to_string(playerUid));
        while (rows.Read())
            _completedTable[rows.Get<std::string>(0)] = rows.Get<int32_t>(1) != 0;
    });
}

void TutorialData::ReloadIfOther(uint64_t playerUid)
{
    if (playerUid == _lastRequestPlayerUid)
        return;
    Reload(playerUid);
    _lastRequestPlayerUid = playerUid;
}

bool TutorialData::IsCompleted(uint64_t playerUid, const std::string& id)
{
    if (playerUid == 0)
        return false;
    ReloadIfOther(playerUid);
    const auto mark = _completedTable.find(id);
    return mark != _completedTable.end() && mark->second;
}

void TutorialData::SetCompleted(uint64_t playerUid, const std::string& id, bool isCompleted)
{
    if (playerUid == 0)
        return;
    ReloadIfOther(playerUid);
    // Set after the reload, which would wipe it, and before the write, so the mark holds in memory
    // even if storing fails.
    _completedTable[id] = isCompleted;
    Try("TutorialData SetPassed", [&] {
        NonQuery("insert or replace into " + GetTableName() + " (user_id, code, is_completed) values (?, ?, ?)",
            std::to_string(playerUid), id, isCompleted);
    });
}

void TutorialData::Clear()
{
    // The uid may stay as it is, since an empty map matches the emptied table.
    if (Try("Option TutorialData", [this] { NonQuery("delete from " + GetTableName()); }))
        _completedTable.clear();
}

void TutorialData::DeleteAll(uint64_t playerUid)
{
    if (playerUid == 0)
        return;
    const bool deleted = Try("Option TutorialData",
        [&] { NonQuery("delete from " + GetTableName() + " where user_id=?", std::to_string(playerUid)); });
    if (deleted && playerUid == _lastRequestPlayerUid) {
        _completedTable.clear();
        // With the uid back at 0, the next question about this player reads the table again.
        _lastRequestPlayerUid = 0;
    }
}
