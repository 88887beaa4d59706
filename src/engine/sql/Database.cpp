/*
 * Runs statements on one SQLite connection. They all go through Prepare, which checks that there
 * is exactly one statement with the right number of values, binds these and returns a reader that
 * owns the statement. A query's caller steps that reader, while Run steps it to the end and counts
 * the changes. Check turns a failed result into an exception by way of RowReader::Fail.
 */
#include "engine/sql/Database.h"

#include <cstdio>
#include <sqlite3.h>
#include <stdexcept>

namespace {
// Called by std::visit with whatever a SqlValue holds, so the overload chosen decides the SQLite
// type. Places count from 1.
struct Binder {
    sqlite3_stmt* Statement;
    int Place;

    int operator()(std::monostate) const { return sqlite3_bind_null(Statement, Place); }
    int operator()(int64_t number) const { return sqlite3_bind_int64(Statement, Place, number); }
    int operator()(double number) const { return sqlite3_bind_double(Statement, Place, number); }
    // SQLITE_TRANSIENT makes SQLite copy the text, as a reader may be stepped when the caller's
    // string is gone.
    int operator()(std::string_view text) const
    {
        // Without an address it would be null.
        return sqlite3_bind_text64(
            Statement, Place, text.data() ? text.data() : "", text.size(), SQLITE_TRANSIENT, SQLITE_UTF8);
    }
};
} // namespace

void Database::Check(sqlite3* connection, int result)
{
    if (result != SQLITE_OK)
        RowReader::Fail(connection, result);
}

// Readers that are still open keep the connection until they are gone.
void Database::Free::operator()(sqlite3* connection) const { sqlite3_close_v2(connection); }

Database::Database(const std::string& path, Access access)
{
    sqlite3* connection = nullptr;
    const int flags = access == Access::ReadOnly ? SQLITE_OPEN_READONLY : SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE;
    const int result = sqlite3_open_v2(path.c_str(), &connection, flags, nullptr);
    // Owned before the check: SQLite gives a connection even when opening fails, and it holds the
    // message and has to be closed.
    _connection.reset(connection);
    Check(connection, result);
    // Otherwise an unknown name in double quotes is a text, and a missing column reads as its own name.
    sqlite3_db_config(connection, SQLITE_DBCONFIG_DQS_DML, 0, nullptr);
    sqlite3_db_config(connection, SQLITE_DBCONFIG_DQS_DDL, 0, nullptr);
}

bool Database::IsReadOnly() const { return sqlite3_db_readonly(_connection.get(), "main") == 1; }

void Database::CopyTo(const std::string& path, std::initializer_list<std::string_view> changes) const
{
    // The changes happen in memory, and the file is built anew from what is left.
    Database copy(":memory:");
    // When this fails, the error is in the connection that is written to, so that one is asked.
    sqlite3_backup* const backup = sqlite3_backup_init(copy._connection.get(), "main", _connection.get(), "main");
    if (!backup)
        Check(copy._connection.get(), sqlite3_errcode(copy._connection.get()));
    sqlite3_backup_step(backup, -1);
    Check(copy._connection.get(), sqlite3_backup_finish(backup));

    for (const std::string_view change : changes)
        copy.Execute(change);
    // "vacuum into" refuses a file that has content. If there is none, removing fails without
    // harm.
    std::remove(path.c_str());
    copy.Execute("vacuum into ?", path);
}

RowReader Database::Prepare(std::string_view text, std::span<const SqlValue> values) const
{
    if (!IsOpen())
        throw std::runtime_error("the database is closed");
    sqlite3* const connection = _connection.get();
    sqlite3_stmt* statement = nullptr;
    const char* rest = nullptr;
    Check(connection, sqlite3_prepare_v2(connection, text.data(), int(text.size()), &statement, &rest));
    // Takes the statement at once, so that the exceptions below free it too.
    RowReader reader(statement);
    if (!statement)
        throw std::invalid_argument("the statement is empty");
    // SQLite stops after the first statement, and rest points there. "select 1; " passes, "select
    // 1; select 2" doesn't, nor does a comment after the semicolon.
    if (text.find_first_not_of("; \t\r\n", rest - text.data()) != text.npos)
        throw std::invalid_argument("there is more than one statement");
    if (sqlite3_bind_parameter_count(statement) != int(values.size()))
        throw std::invalid_argument("the statement has another number of values");
    for (int i = 0; i < int(values.size()); ++i)
        Check(connection, std::visit(Binder { statement, i + 1 }, values[i].Content()));
    return reader;
}

int Database::Run(RowReader reader)
{
    // The difference of two totals: 40 before and 43 after make 3. Rows changed by triggers count
    // too, and a statement that changes nothing gives 0.
    const int64_t before = sqlite3_total_changes64(_connection.get());
    while (reader.Read()) { }
    return int(sqlite3_total_changes64(_connection.get()) - before);
}
