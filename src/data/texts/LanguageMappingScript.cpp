/*
 * Loads the pairs of device code and game code at construction and finds the closest match for a
 * device.
 */
#include "data/texts/LanguageMappingScript.h"

#include <stdexcept>

#include "data/TableRows.h"

LanguageMappingScript::LanguageMappingScript(kuvbase::GameDB* gameDB)
{
    ReadRows(gameDB, "LanguageMappingScript", "select iso_code, game_code from game_languagemapping",
        [this](const RowReader& row) {
            const std::string isoCode = row.Get<std::string>(0);
            if (!_dataTable.emplace(isoCode, row.Get<std::string>(1)).second)
                throw std::invalid_argument("the code " + isoCode + " exists already");
        });
}

std::optional<std::string> LanguageMappingScript::GetMappingCode(
    const std::string& language, const std::string& script, const std::string& country) const
{
    // Goes from the narrower keys to the language alone. An empty script or country leaves a key
    // such as "en-" or "en_", which normally matches nothing, so the search goes on to "en".
    for (const std::string& key : { language + "-" + script, language + "_" + country, language }) {
        if (const auto found = _dataTable.find(key); found != _dataTable.end())
            return found->second;
    }
    return std::nullopt;
}
