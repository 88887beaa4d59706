#pragma once
#include <string>
#include <vector>

using CsvRow = std::vector<std::string>;
using CsvGrid = std::vector<CsvRow>;

// The characters with a meaning in comma-separated text. Changing them changes what counts.
class CsvFileCommon {
public:
    char Delimiter = ',';
    char Quote = '"';

protected:
    bool IsSpecial(char letter) const
    {
        return letter == Delimiter || letter == Quote || letter == '\r' || letter == '\n';
    }
};
