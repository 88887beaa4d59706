/*
 * Loads the supported languages with their local names at construction; the lookups then work from
 * memory.
 */
#include "data/texts/SupportLanguageScript.h"

#include "data/TableRows.h"

SupportLanguageScript::SupportLanguageScript(kuvbase::GameDB* gameDB)
{
    // The join leaves out a code that has no row in sys_language, so IsSupport denies such a
    // language as well.
    ReadRows(gameDB, "SupportLanguageScript",
        "select support.code, sys_language.local_name from game_supportlanguage as support"
        " join sys_language on sys_language.code=support.code order by support.rowid",
        [this](const RowReader& row) { _dataTable.Add(row.Get<std::string>(0), row.Get<std::string>(1)); });
}

std::vector<std::string> SupportLanguageScript::GetCodes() const
{
    std::vector<std::string> codes;
    for (const auto& [code, _] : _dataTable)
        codes.push_back(code);
    return codes;
}

std::string SupportLanguageScript::GetLocalName(const std::string& code) const
{
    const std::string* const name = _dataTable.Find(code);
    return name ? *name : "";
}
