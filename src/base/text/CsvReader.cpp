/*
 * Splits a stream into rows of values. ReadRow fetches a line without its break and moves _currPos
 * along it, column by column. Each column reader leaves _currPos on the delimiter behind its value
 * or at the line's end, and ReadRow relies on that. A quoted value may fetch further lines, which
 * replace _currLine while the row is still being read.
 */
#include "base/text/CsvReader.h"

#include <fstream>
#include <sstream>
#include <stdexcept>

#include "base/text/Encoding.h"
#include "engine/files/Files.h"

static std::unique_ptr<std::istream> OpenFile(const std::string& path)
{
    auto file = std::make_unique<std::ifstream>(path, std::ios::binary);
    if (!*file)
        throw std::runtime_error("can't read " + path);
    return file;
}

CsvReader::CsvReader(std::istream& source, EmptyLineBehavior emptyLines)
    : _reader(source)
    , _emptyLines(emptyLines)
{
    SkipMark();
}

CsvReader::CsvReader(const std::string& path, EmptyLineBehavior emptyLines)
    : _file(OpenFile(path))
    , _reader(*_file)
    , _emptyLines(emptyLines)
{
    SkipMark();
}

// A byte-order mark is no text.
void CsvReader::SkipMark()
{
    for (const char mark : { '\xEF', '\xBB', '\xBF' }) {
        // Each byte is looked at before it is taken, so a first byte other than EF stays in the
        // stream.
        if (_reader.peek() != std::char_traits<char>::to_int_type(mark))
            break;
        _reader.get();
    }
}

CsvReader::~CsvReader() = default;

// Lines end in "\n", "\r" or both.
bool CsvReader::ReadLine()
{
    _currLine.clear();
    _currPos = 0;
    // A break at the very end starts no further line: "a\n" is one line.
    if (_reader.peek() == std::char_traits<char>::eof())
        return false;
    for (char letter; _reader.get(letter) && letter != '\n';) {
        if (letter == '\r') {
            if (_reader.peek() == '\n')
                _reader.get();
            break;
        }
        _currLine += letter;
    }
    return true;
}

bool CsvReader::ReadRow(CsvRow& columns)
{
    columns.clear();
    do {
        if (!ReadLine())
            return false;
    } while (_currLine.empty() && _emptyLines == EmptyLineBehavior::Ignore);
    // With NoColumns an empty line is a row without values; with EndOfFile it ends the reading.
    if (_currLine.empty() && _emptyLines != EmptyLineBehavior::EmptyColumn)
        return _emptyLines == EmptyLineBehavior::NoColumns;
    // Stepping over a delimiter may reach the line's end, which gives one more, empty value: "a,"
    // has two.
    for (;; ++_currPos) {
        const bool isQuoted = _currPos < _currLine.size() && _currLine[_currPos] == Quote;
        columns.push_back(isQuoted ? ReadQuotedColumn() : ReadUnquotedColumn());
        if (_currPos == _currLine.size())
            return true;
    }
}

std::string CsvReader::ReadUnquotedColumn()
{
    const size_t start = _currPos;
    // Without a further delimiter, find returns npos, the largest size_t, and the line's end is
    // taken.
    _currPos = std::min(_currLine.find(Delimiter, start), _currLine.size());
    return _currLine.substr(start, _currPos - start);
}

std::string CsvReader::ReadQuotedColumn()
{
    std::string value;
    for (++_currPos;;) {
        if (_currPos == _currLine.size()) {
            // When a closing quote is missing, the value runs to the end of the source. ReadLine
            // then leaves an empty line and position 0, so ReadRow ends there too.
            if (!ReadLine())
                return value;
            value += '\n';
        } else if (_currLine[_currPos] != Quote) {
            value += _currLine[_currPos++];
        } else if (_currPos + 1 < _currLine.size() && _currLine[_currPos + 1] == Quote) {
            value += Quote;
            _currPos += 2;
        } else {
            // Text between the closing quote and the delimiter still belongs to the value: "ab"c
            // gives abc.
            ++_currPos;
            return value + ReadUnquotedColumn();
        }
    }
}

void CsvReader::ReadAll(CsvGrid& dataGrid)
{
    for (CsvRow row; ReadRow(row);)
        dataGrid.push_back(row);
}

CsvGrid CsvReader::ReadAll(const std::string& contents)
{
    std::istringstream source(contents);
    CsvGrid grid;
    CsvReader(source).ReadAll(grid);
    return grid;
}

CsvGrid CsvReader::ReadAll(const std::string& path, const std::string& encoding)
{
    // Recoding comes first because the parser compares single bytes, and a comma in UTF-16 has
    // two.
    return ReadAll(Recode(AsText(Files::ReadAll(path)), encoding, "utf-8"));
}
