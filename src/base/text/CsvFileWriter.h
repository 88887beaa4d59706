#pragma once
#include <iosfwd>
#include <memory>

#include "base/text/CsvFileCommon.h"

// Writes rows as comma-separated UTF-8 text.
class CsvFileWriter : public CsvFileCommon {
public:
    explicit CsvFileWriter(std::ostream& writer);
    // Replaces the file. Throws when it cannot be written.
    explicit CsvFileWriter(const std::string& path);
    ~CsvFileWriter();

    // Values with special characters are always quoted, the others when asked. Throws when not all could be written.
    void WriteRow(const CsvRow& columns, bool surroundWithQuote = false);
    void WriteAll(const CsvGrid& dataGrid, bool surroundWithQuote = false);
    // Replaces a file, in another encoding, such as "utf-16le".
    static void WriteAll(
        const CsvGrid& dataGrid, const std::string& path, const std::string& encoding, bool surroundWithQuote = false);

private:
    void Put(const CsvRow& columns, bool surroundWithQuote);
    void Flush();

    std::unique_ptr<std::ostream> _file;
    std::ostream& _writer;
};
