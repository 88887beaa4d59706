/*
 * Gives statements their connection, groups changes into a savepoint and quotes names.
 */
#include "data/GameDB.h"

#include <stdexcept>

namespace kuvbase {
Database& GameDB::Connection(std::string_view statement)
{
    if (!_connection)
        throw std::runtime_error(
            "[GameDB] conn == null || cmd == null in Query. Exec query: " + std::string(statement));
    return *_connection;
}

void GameDB::AllOrNothing(const std::function<void()>& changes)
{
    // Run without a savepoint, the first statement in the changes throws and is named in the
    // error.
    if (!_connection)
        return changes();
    // Unlike "begin", a savepoint may lie within another transaction.
    NonQuery("savepoint changes");
    try {
        changes();
        NonQuery("release changes");
    } catch (...) {
        const std::exception_ptr error = std::current_exception();
        try {
            // This undoes the changes but leaves the savepoint open; the release removes it.
            NonQuery("rollback to changes");
            NonQuery("release changes");
        } catch (const std::exception&) {
            // A full disk has undone everything already.
        }
        std::rethrow_exception(error);
    }
}

std::string GameDB::Quoted(std::string_view name)
{
    std::string quoted = "\"";
    // The name a"b becomes "a""b".
    for (const char c : name)
        quoted += c == '"' ? "\"\"" : std::string(1, c);
    return quoted + "\"";
}
} // namespace kuvbase
