#pragma once
#include <initializer_list>
#include <span>

#include "engine/sql/RowReader.h"
#include "engine/sql/SqlValue.h"

struct sqlite3;

// An SQLite file. Values go into statements as parameters only:
//
//   database.Execute("update user_option set value=? where code=?;", value, code);
//
// Errors throw, with SQLite's message; a DamagedDatabase when it is the file, an UnavailableDatabase when it is
// somebody else.
class Database {
public:
    enum class Access { ReadOnly, ReadWrite }; // the latter makes a missing file

    explicit Database(const std::string& path, Access access = Access::ReadWrite);

    bool IsOpen() const { return _connection != nullptr; }
    // Known once something was read: it may be the file's owner, or a number in it, that forbids to write.
    bool IsReadOnly() const;
    void Close() { _connection.reset(); }

    template <class... Values> RowReader Query(std::string_view statement, const Values&... values)
    {
        return Prepare(statement, std::initializer_list<SqlValue> { values... });
    }
    // Runs a statement that gives no rows; returns how many it changed.
    template <class... Values> int Execute(std::string_view statement, const Values&... values)
    {
        return Run(Prepare(statement, std::initializer_list<SqlValue> { values... }));
    }

    // Writes a copy, replacing the file, after changing it by these statements. Nothing of what they
    // delete or overwrite is in the file.
    void CopyTo(const std::string& path, std::initializer_list<std::string_view> changes = {}) const;

private:
    struct Free {
        void operator()(sqlite3* connection) const;
    };

    static void Check(sqlite3* connection, int result);
    RowReader Prepare(std::string_view statement, std::span<const SqlValue> values) const;
    int Run(RowReader reader);

    std::unique_ptr<sqlite3, Free> _connection;
};
