#pragma once
#include <memory>
#include <stdexcept>
#include <string>

struct sqlite3;
struct sqlite3_stmt;

// The file is no database, or parts of it are damaged.
struct DamagedDatabase : std::runtime_error {
    using runtime_error::runtime_error;
};

// Somebody else has locked it, or the system refuses to open it: later it may be there.
struct UnavailableDatabase : std::runtime_error {
    using runtime_error::runtime_error;
};

// Goes through the rows of a query, once, and reads their columns by index.
class RowReader {
public:
    // The next row; false at the end.
    bool Read();

    // Throws unless the column holds such a value: whole numbers come from whole numbers in the type's range (64 bits
    // without sign by their bits), floats from any number, booleans from 0 and 1, texts from text. Nothing is
    // converted.
    template <class T> T Get(int column) const;
    bool IsNull(int column) const;

    void Close() { _statement.reset(); }

private:
    friend class Database;
    struct Free {
        void operator()(sqlite3_stmt* statement) const;
    };
    explicit RowReader(sqlite3_stmt* statement)
        : _statement(statement)
    {
    }
    [[noreturn]] static void Fail(sqlite3* connection, int result);
    [[noreturn]] void Refuse(int column, const char* wanted) const;

    std::unique_ptr<sqlite3_stmt, Free> _statement;
    bool _hasRow = false;
};
