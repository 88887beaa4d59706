#pragma once
#include <iosfwd>
#include <memory>

#include "base/text/CsvFileCommon.h"

// What an empty line is.
enum class EmptyLineBehavior { NoColumns, EmptyColumn, Ignore, EndOfFile };

// Reads comma-separated UTF-8 text row by row. A quoted value may hold delimiters, doubled quotes and line breaks.
//
//   for (const CsvRow& row : CsvReader::ReadAll(text)) ...
class CsvReader : public CsvFileCommon {
public:
    explicit CsvReader(std::istream& source, EmptyLineBehavior emptyLines = EmptyLineBehavior::NoColumns);
    // Throws when the file cannot be read.
    explicit CsvReader(const std::string& path, EmptyLineBehavior emptyLines = EmptyLineBehavior::NoColumns);
    ~CsvReader();

    // False at the end.
    bool ReadRow(CsvRow& columns);
    // Adds all remaining rows.
    void ReadAll(CsvGrid& dataGrid);
    static CsvGrid ReadAll(const std::string& contents);
    // A whole file in another encoding, such as "utf-16le".
    static CsvGrid ReadAll(const std::string& path, const std::string& encoding);

private:
    void SkipMark();
    bool ReadLine();
    std::string ReadQuotedColumn();
    std::string ReadUnquotedColumn();

    std::unique_ptr<std::istream> _file;
    std::istream& _reader;
    const EmptyLineBehavior _emptyLines;
    std::string _currLine;
    size_t _currPos = 0;
};
