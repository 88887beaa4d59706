/*
 * Steps through a statement's rows and reads columns only as the kind they are stored in, apart
 * from whole numbers read as floats. Read gives the statement up as soon as no row comes; from
 * then on Get throws and IsNull is false. Fail sorts SQLite's errors into a damaged file, an
 * unavailable one and the rest, and Refuse reports a value of the wrong kind.
 */
#include "engine/sql/RowReader.h"

#include <limits>
#include <sqlite3.h>

template <class T> using Limits = std::numeric_limits<T>;

void RowReader::Free::operator()(sqlite3_stmt* statement) const { sqlite3_finalize(statement); }

bool RowReader::Read()
{
    if (!_statement)
        return false;
    const int result = sqlite3_step(_statement.get());
    _hasRow = result == SQLITE_ROW;
    if (_hasRow)
        return true;
    // The local still owns it while Fail asks for its connection and message, and frees it on the
    // way out, also by an exception.
    const auto statement = std::move(_statement); // another step would begin anew
    if (result != SQLITE_DONE)
        Fail(sqlite3_db_handle(statement.get()), result);
    return false;
}

void RowReader::Fail(sqlite3* connection, int result)
{
    const std::string error = connection ? sqlite3_errmsg(connection) : sqlite3_errstr(result);
    const bool isOfNoFormat = result == SQLITE_ERROR && error == "unsupported file format"; // has no code of its own
    // These are primary codes. With SQLite's extended result codes switched on, the comparisons
    // here and below would miss the finer ones.
    if (result == SQLITE_CORRUPT || result == SQLITE_NOTADB || isOfNoFormat)
        throw DamagedDatabase(error);
    if (result == SQLITE_BUSY || result == SQLITE_LOCKED || result == SQLITE_CANTOPEN || result == SQLITE_NOMEM)
        throw UnavailableDatabase(error);
    throw std::runtime_error(error);
}

template <class T> T RowReader::Get(int column) const
{
    if (!_hasRow || !_statement)
        throw std::logic_error("there is no row to read from");
    // One look-up for kind and content: each takes the connection's lock.
    sqlite3_value* const value = sqlite3_column_value(_statement.get(), column);
    // A column that doesn't exist comes as null, so it is refused like one.
    const int type = sqlite3_value_type(value);
    if constexpr (std::is_integral_v<T>) {
        if (type != SQLITE_INTEGER)
            Refuse(column, "a whole number");
        const int64_t number = sqlite3_value_int64(value);
        // 70000 is refused for uint16_t, and 2 for bool, whose limits are 0 and 1. Types of 64
        // bits skip this: the maximum of uint64_t would become -1 as int64_t and refuse nearly
        // everything.
        if (sizeof(T) < 8 && (number < int64_t(Limits<T>::min()) || number > int64_t(Limits<T>::max())))
            Refuse(column, "a number in range");
        return T(number);
    } else if constexpr (std::is_floating_point_v<T>) {
        // A column without a declared type can hold 2 as a whole number, so both kinds are taken.
        if (type != SQLITE_FLOAT && type != SQLITE_INTEGER)
            Refuse(column, "a number");
        return T(sqlite3_value_double(value));
    } else {
        if (type != SQLITE_TEXT)
            Refuse(column, "text");
        // The text first: this call may convert it to UTF-8, and the byte count has to be that of
        // the result. With the count, zero characters inside are kept.
        const auto* text = reinterpret_cast<const char*>(sqlite3_value_text(value));
        return T(text, sqlite3_value_bytes(value));
    }
}

// Get is defined in this file, so a further type links only when it is listed here.
template bool RowReader::Get(int) const;
template int16_t RowReader::Get(int) const;
template uint16_t RowReader::Get(int) const;
template int32_t RowReader::Get(int) const;
template uint32_t RowReader::Get(int) const;
template int64_t RowReader::Get(int) const;
template uint64_t RowReader::Get(int) const;
template float RowReader::Get(int) const;
template double RowReader::Get(int) const;
template std::string RowReader::Get(int) const;

bool RowReader::IsNull(int column) const
{
    return _statement && sqlite3_column_type(_statement.get(), column) == SQLITE_NULL;
}

void RowReader::Refuse(int column, const char* wanted) const
{
    const char* name = sqlite3_column_name(_statement.get(), column);
    // For example: column 2 (code) does not hold text.
    throw std::runtime_error(
        "column " + std::to_string(column) + " (" + (name ? name : "there is none") + ") does not hold " + wanted);
}
