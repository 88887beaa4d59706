/*
 * Reads text tables that have one column for each language, and passes the texts on to the
 * caller's function.
 */
#include "data/texts/Texts.h"

#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "data/TableRows.h"

std::string WithLineBreaks(std::string text)
{
    // Each round goes on behind the line break just put in.
    for (size_t place = 0; (place = text.find("\\n", place)) != text.npos; ++place)
        text.replace(place, 2, "\n");
    return text;
}

std::vector<std::string> WithDefaultLanguage(const std::string& langCode)
{
    const auto otherwise = GameScript::globalData ? GameScript::globalData->GetData("DEF_OP_LANGUAGE") : std::nullopt;
    if (!otherwise || *otherwise == langCode)
        return { langCode };
    // The later language overwrites the earlier: default "en" and wanted "ko" give en, ko.
    return { *otherwise, langCode };
}

bool ReadTexts(kuvbase::GameDB* gameDB, std::string_view table, std::string_view langCode,
    const std::function<void(int32_t idx, std::string text)>& read)
{
    const std::string statement = "select idx, " + kuvbase::GameDB::Quoted(langCode) + " from " + std::string(table);
    return ReadRows(gameDB, "ReloadStringList", statement, [&](const RowReader& row) {
        // A null or empty text isn't passed on, so it can't overwrite that of the default
        // language.
        const std::string text = row.IsNull(1) ? "" : row.Get<std::string>(1);
        if (!text.empty())
            read(row.Get<int32_t>(0), WithLineBreaks(text));
    });
}
