/*
 * Turns rows into comma-separated lines on a stream, which is either the caller's or a file opened
 * here. WriteRow and WriteAll put their rows into the stream and flush once at the end, where a
 * failed write is noticed. The static WriteAll builds the text in memory, then recodes it for the
 * file.
 */
#include "base/text/CsvFileWriter.h"

#include <algorithm>
#include <fstream>
#include <sstream>
#include <stdexcept>

#include "base/text/Encoding.h"
#include "engine/files/Files.h"

static std::unique_ptr<std::ostream> CreateFile(const std::string& path)
{
    // Binary mode keeps '\n' one byte on every platform.
    auto file = std::make_unique<std::ofstream>(path, std::ios::binary);
    if (!*file)
        throw std::runtime_error("can't write " + path);
    return file;
}

// The stream stays the caller's and must outlive the writer.
CsvFileWriter::CsvFileWriter(std::ostream& writer)
    : _writer(writer)
{
}

CsvFileWriter::CsvFileWriter(const std::string& path)
    : _file(CreateFile(path))
    , _writer(*_file)
{
}

// The header only declares std::ostream, so the code that deletes _file has to be compiled here.
CsvFileWriter::~CsvFileWriter() = default;

void CsvFileWriter::Put(const CsvRow& columns, bool surroundWithQuote)
{
    for (size_t i = 0; i < columns.size(); ++i) {
        const std::string& value = columns[i];
        if (i > 0)
            _writer << Delimiter;
        const bool isSpecial =
            std::any_of(value.begin(), value.end(), [this](char letter) { return IsSpecial(letter); });
        if (!isSpecial && !surroundWithQuote) {
            _writer << value;
            continue;
        }
        _writer << Quote;
        for (const char letter : value) {
            // A quote inside a value is doubled: say "hi" becomes "say ""hi""".
            if (letter == Quote)
                _writer << Quote;
            _writer << letter;
        }
        _writer << Quote;
    }
    _writer << '\n';
}

// A full disk is only seen when the buffer goes out.
void CsvFileWriter::Flush()
{
    if (!_writer.flush())
        throw std::runtime_error("can't write all of the comma-separated text");
}

void CsvFileWriter::WriteRow(const CsvRow& columns, bool surroundWithQuote)
{
    Put(columns, surroundWithQuote);
    Flush();
}

void CsvFileWriter::WriteAll(const CsvGrid& dataGrid, bool surroundWithQuote)
{
    for (const CsvRow& row : dataGrid)
        Put(row, surroundWithQuote);
    Flush();
}

void CsvFileWriter::WriteAll(
    const CsvGrid& dataGrid, const std::string& path, const std::string& encoding, bool surroundWithQuote)
{
    std::ostringstream text;
    CsvFileWriter(text).WriteAll(dataGrid, surroundWithQuote);
    // Text that can't be recoded throws before the old file is touched.
    Files::WriteText(path, Recode(text.str(), "utf-8", encoding));
}
