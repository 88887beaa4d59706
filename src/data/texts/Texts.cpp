#include "data/texts/Texts.h"

#include "data/TableRows.h"

std::string WithLineBreaks(std::string text)
{
    for (size_t place = 0; (place = text.find("\\n", place)) != text.npos; ++place)
        text.replace(place, 2, "\n");
    return text;
}

bool ReadTexts(kuvbase::GameDB* gameDB, std::string_view table, std::string_view langCode,
    const std::function<void(int32_t idx, std::string text)>& read)
{
    const std::string statement = "select idx, " + kuvbase::GameDB::Quoted(langCode) + " from " + std::string(table);
    return ReadRows(gameDB, "ReloadStringList", statement,
        [&](const RowReader& row) { read(row.Get<int32_t>(0), WithLineBreaks(row.Get<std::string>(1))); });
}
