/*
 * Keeps a table of text pairs in memory and writes changes through to the file. Init fills the
 * map, which needs the table to exist; GetValue then reads from the map alone. SetValue changes
 * the map first and stores the one row after it. If that fails, StoreRest of the base class later
 * has StoreAll write the whole map.
 */
#include "data/user/CodeValueData.h"

CodeValueData::CodeValueData(
    kuvbase::GameDB& userDB, const char* identifier, const char* className, const char* shortName)
    : IUserData(userDB, identifier, 1)
    , _className(className)
    , _shortName(shortName)
{
}

// The versions don't matter here. StoreRest calls this for a table that may exist already, hence
// "if not exists".
void CodeValueData::MigrateData(uint32_t, uint32_t, const std::string&, const std::string&)
{
    Try(_className, [this] {
        NonQuery("create table if not exists " + GetTableName() + " (code varchar primary key, value varchar)");
    });
}

void CodeValueData::Init()
{
    Try(_className, [this] {
        // Damage may have made something else of a text.
        RowReader rows =
            Query("select code, value from " + GetTableName() + " where typeof(code)='text' and typeof(value)='text'");
        while (rows.Read())
            _values[rows.Get<std::string>(0)] = rows.Get<std::string>(1);
    });
}

std::optional<std::string> CodeValueData::GetValue(const std::string& code) const
{
    const auto value = _values.find(code);
    return value == _values.end() ? std::nullopt : std::optional(value->second);
}

// Catches nothing itself: an error has to reach the Try around it, which then undoes the change as
// a whole.
void CodeValueData::Save(const std::string& code, const std::string& value)
{
    const std::string& table = GetTableName();
    // What is there already costs no wait for the disk.
    NonQuery("insert or replace into " + table + " (code, value) select ?1, ?2 where not exists (select 1 from " + table
            + " where code=?1 and value=?2)",
        code, value);
}

void CodeValueData::SetValue(const std::string& code, const std::string& value)
{
    _values[code] = value;
    Store(_className + " SetValue", [&] { Save(code, value); });
}

void CodeValueData::StoreAll()
{
    for (const auto& [code, value] : _values)
        Save(code, value);
}

void CodeValueData::Clear()
{
    // Memory is emptied only once the rows are gone, so that both still agree when the delete
    // fails.
    if (Try(_shortName + " DeleteAllData", [this] { NonQuery("delete from " + GetTableName()); }))
        _values.clear();
}
