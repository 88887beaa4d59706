/*
 * Answers from memory for the current language and by a query for another one. The map is empty
 * until ReloadStringList has run.
 */
#include "data/texts/ClientStringScript.h"

#include "base/log/LogWriter.h"
#include "data/GameDB.h"
#include "data/texts/Texts.h"

std::string ClientStringScript::GetString(int32_t index) const
{
    const auto text = _data.find(index);
    return text == _data.end() ? "" : text->second;
}

std::string ClientStringScript::GetString(const std::string& language, int32_t index) const
{
    if (language == _langCode || !_gameDB)
        return GetString(index);
    try {
        // A column name can't be bound as a parameter, so the language is quoted into the
        // statement, while the index is bound.
        RowReader row =
            _gameDB->Query("select " + kuvbase::GameDB::Quoted(language) + " from game_stringtable where idx=?", index);
        return row.Read() ? WithLineBreaks(row.Get<std::string>(0)) : "";
    } catch (const std::exception& error) {
        LogWriter::WriteErrorAll("[GameScript] error using GetString Query: {}", error.what());
        return "";
    }
}

void ClientStringScript::ReloadStringList(const std::string& language)
{
    _langCode = language;
    if (!_gameDB)
        return;
    // The default language comes first, so that a text of the wanted one overwrites it.
    for (const std::string& one : WithDefaultLanguage(language))
        ReadTexts(_gameDB, "game_stringtable", one,
            [this](int32_t index, std::string text) { _data[index] = std::move(text); });
}
