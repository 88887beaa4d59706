/*
 * Reads all codes and values as text once, in the constructor, and answers the getters from
 * memory. Numbers are parsed at their first use and then kept in a table for each type.
 */
#include "data/GlobalDataTableScript.h"

#include <stdexcept>

#include "base/log/LogWriter.h"
#include "data/TableRows.h"
#include "engine/basics/Numbers.h"

GlobalDataTableScript::GlobalDataTableScript(kuvbase::GameDB* gameDB)
{
    ReadRows(gameDB, "DataTableScript", "select code, value from game_globaldatatable", [this](const RowReader& row) {
        const std::string code = row.Get<std::string>(0);
        // ReadRows catches and logs this, which ends the reading: the first value of the code
        // stays, and the rows after the duplicate are missing.
        if (!_dataTable.emplace(code, row.Get<std::string>(1)).second)
            throw std::invalid_argument("the code " + code + " exists already");
    });
}

// The pointer leads into _dataTable, which doesn't change after the constructor.
const std::string* GlobalDataTableScript::Find(const std::string& code, const char* getter) const
{
    const auto entry = _dataTable.find(code);
    if (entry != _dataTable.end())
        return &entry->second;
    LogWriter::WriteWarningAll("[GameScript] Not exists code in {}. code: {}", getter, code);
    return nullptr;
}

// Read each frame by some, so a text is converted once.
template <class T>
T GlobalDataTableScript::GetNumber(
    const std::string& code, const char* getter, std::unordered_map<std::string, T>& converted)
{
    if (const auto known = converted.find(code); known != converted.end())
        return known->second;
    const std::string* const text = Find(code, getter);
    // The 0 is not kept, so the next call searches and warns again.
    if (!text)
        return 0;
    const std::optional<T> number = ParseNumber<T>(*text);
    if (!number)
        throw std::invalid_argument("the value of " + code + " is no number that fits: " + *text);
    // Only a parsed value gets here; a bad one throws anew at each call.
    return converted[code] = *number;
}

int32_t GlobalDataTableScript::GetInt(const std::string& code) { return GetNumber(code, "GetInt", _intTable); }
float GlobalDataTableScript::GetFloat(const std::string& code) { return GetNumber(code, "GetFloat", _floatTable); }

std::optional<std::string> GlobalDataTableScript::GetData(const std::string& code) const
{
    const std::string* const text = Find(code, "GetData");
    return text ? std::optional(*text) : std::nullopt;
}
