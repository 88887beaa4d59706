/*
 * Builds a database in a temporary file out of csv files, and gives back the bytes of that file.
 * Each file becomes one table: its first line is read into columns, and each later line is split
 * into fields, checked against those columns and inserted. Settings come last, because they update
 * rows that the tables have brought. All of it happens in one transaction, and whatever doesn't
 * fit ends the work with an exception.
 */
#include "tools/tables/TableWriter.h"

#include <filesystem>
#include <fstream>
#include <stdexcept>
#include <unistd.h>
#include <vector>

#include "engine/basics/Numbers.h"
#include "engine/basics/Text.h"
#include "engine/files/Files.h"
#include "engine/sql/Database.h"

namespace {
struct Column {
    std::string Name, Type;
};

// Fields with a comma stand in quotes, and a quote in them is written twice.
std::vector<std::string> SplitLine(std::string_view line)
{
    // Starts with one field, so there is always one more field than commas outside quotes: "a,,b"
    // gives three, the middle one empty.
    std::vector<std::string> fields(1);
    bool quoted = false;
    for (size_t i = 0; i < line.size(); ++i) {
        // Must come before the plain quote case, or a doubled quote would close and reopen the
        // field and be lost. The line "x ""y"", z",5 gives the fields x "y", z and 5.
        if (line[i] == '"' && quoted && line.substr(i + 1, 1) == "\"")
            fields.back() += line[++i];
        else if (line[i] == '"')
            quoted = !quoted;
        else if (line[i] == ',' && !quoted)
            fields.emplace_back();
        else
            fields.back() += line[i];
    }
    if (quoted)
        throw std::runtime_error("a quote is not closed");
    return fields;
}

// With isText, a column without a type is int when it is the first and text otherwise, so
// idx,en,ko becomes int, text, text. A type that is written out still counts. Without isText a
// missing type is an error.
std::vector<Column> ReadHead(std::string_view line, bool isText)
{
    std::vector<Column> columns;
    for (const std::string& field : SplitLine(line)) {
        const size_t colon = field.find(':');
        const std::string type = colon != field.npos ? field.substr(colon + 1)
            : isText && !columns.empty()             ? "text"
            : isText                                 ? "int"
                                                     : "";
        if (type != "int" && type != "real" && type != "text")
            throw std::runtime_error("the column " + field + " has no type: int, real or text");
        columns.push_back({ field.substr(0, colon), type });
    }
    return columns;
}

// Holds the open database. The constructor begins the transaction and Finish commits it, so Finish
// has to be the last call.
class Writer {
public:
    explicit Writer(const std::string& path)
        : _database(path)
    {
        _database.Execute("begin");
    }

    void AddTable(const std::string& file, bool isText)
    {
        // Declared outside the try so that the handler can name the line; it is still 0 when the
        // file can't be read at all.
        int number = 0;
        try {
            const std::string name = std::filesystem::path(file).stem();
            const Bytes bytes = Files::ReadAll(file);
            std::vector<Column> columns;
            for (const std::string_view line : SplitDroppingEmpty(AsText(bytes), "\n")) {
                ++number;
                if (number == 1) {
                    columns = ReadHead(line, isText);
                    Create(name, columns);
                } else {
                    AddRow(name, columns, SplitLine(line));
                }
            }
        } catch (const std::exception& error) {
            // Puts the place before the message, as in "content/tables/a.csv:3: 2 values for 3
            // columns".
            throw std::runtime_error(file + ":" + std::to_string(number) + ": " + error.what());
        }
    }

    void Set(const std::string& code, const std::string& value)
    {
        // Exactly one row has to change, so a mistyped code stops the work instead of being passed
        // over. Code and value are bound to the statement and need no quoting.
        if (_database.Execute("update game_globaldatatable set value=? where code=?", value, code) != 1)
            throw std::runtime_error("there is no setting " + code);
    }

    void Finish() { _database.Execute("commit"); }

private:
    void Create(const std::string& name, const std::vector<Column>& columns)
    {
        std::string list;
        for (const Column& column : columns)
            list += (list.empty() ? "\"" : ", \"") + column.Name + "\" " + column.Type + " not null";
        _database.Execute("create table \"" + name + "\" (" + list + ")");
    }

    void AddRow(const std::string& name, const std::vector<Column>& columns, const std::vector<std::string>& fields)
    {
        // Has to come before the loop, which uses the index of a field for the columns too.
        if (fields.size() != columns.size())
            throw std::runtime_error(
                std::to_string(fields.size()) + " values for " + std::to_string(columns.size()) + " columns");
        std::string values;
        for (size_t i = 0; i < fields.size(); ++i) {
            // The parsed number serves only as a check; the field's own text goes into the
            // statement. Numbers stand there without quotes, so nothing but a number may pass
            // here.
            const bool fits = columns[i].Type == "int" ? ParseNumber<int64_t>(fields[i]).has_value()
                                                       : columns[i].Type == "text" || ParseNumber<double>(fields[i]);
            if (!fits)
                throw std::runtime_error("\"" + fields[i] + "\" is no value for " + columns[i].Name);
            values += (i == 0 ? "" : ", ") + (columns[i].Type == "text" ? Quoted(fields[i]) : fields[i]);
        }
        _database.Execute("insert into \"" + name + "\" values (" + values + ")");
    }

    // Makes an SQL literal by doubling single quotes: it's becomes 'it''s'.
    static std::string Quoted(const std::string& text)
    {
        std::string quoted = "'";
        for (const char c : text)
            quoted += c == '\'' ? "''" : std::string(1, c);
        return quoted + "'";
    }

    Database _database;
};
} // namespace

std::string WriteTables(const std::string& content, const std::map<std::string, std::string>& settings)
{
    // The process id keeps tools that run at the same time from sharing a file.
    const std::string path = std::filesystem::temp_directory_path() / ("tables-" + std::to_string(getpid()) + ".db");
    // A file left under this name would already hold tables, and creating them again would fail.
    Files::Delete(path);
    {
        // Lives in a block of its own, so that the database is closed before its file is read and
        // deleted.
        Writer writer(path);
        for (const std::string& file : Files::ListFiles(content + "/tables"))
            writer.AddTable(file, false);
        for (const std::string& file : Files::ListFiles(content + "/texts"))
            writer.AddTable(file, true);
        for (const auto& [code, value] : settings)
            writer.Set(code, value);
        writer.Finish();
    }
    const Bytes bytes = Files::ReadAll(path);
    Files::Delete(path);
    return std::string(AsText(bytes));
}
