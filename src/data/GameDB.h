#pragma once
#include <functional>
#include <optional>

#include "engine/sql/Database.h"

namespace kuvbase {
// An open SQLite file of the client: the game data, user.db. Errors throw.
class GameDB {
public:
    // Opens the file; makes a missing one.
    void Create(const std::string& path) { _connection.emplace(path); }
    void Release() { _connection.reset(); }
    bool IsOpen() const { return _connection.has_value(); }
    bool IsReadOnly() const { return _connection && _connection->IsReadOnly(); }

    // Each "?" of the statement stands for a value.
    template <class... Values> RowReader Query(std::string_view statement, const Values&... values)
    {
        return Connection(statement).Query(statement, values...);
    }
    // Returns how many rows the statement changed.
    template <class... Values> int NonQuery(std::string_view statement, const Values&... values)
    {
        return Connection(statement).Execute(statement, values...);
    }

    // What the changes do reaches the file whole or, when one throws or the app is killed, not at all.
    void AllOrNothing(const std::function<void()>& changes);

    // A whole copy, changed by these statements.
    void CopyTo(const std::string& path, std::initializer_list<std::string_view> changes)
    {
        Connection("copy").CopyTo(path, changes);
    }

    void DropTable(std::string_view name) { NonQuery("drop table if exists " + Quoted(name)); }
    // A table's or column's name as a statement writes it.
    static std::string Quoted(std::string_view name);

private:
    Database& Connection(std::string_view statement);

    std::optional<Database> _connection;
};
} // namespace kuvbase
