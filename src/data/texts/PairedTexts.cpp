/*
 * Fills two maps anew at each reload, the default language first and the wanted one over it.
 */
#include "data/texts/PairedTexts.h"

#include <stdexcept>

#include "data/texts/Texts.h"

void PairedTexts::ReloadStringList(const std::string& language)
{
    if (!_gameDB)
        return;
    _titles.clear();
    _descs.clear();
    for (const std::string& one : WithDefaultLanguage(language)) {
        // The descriptions of a language are read only if its titles could be read.
        if (Read(_titleTable, one, _titles))
            Read(_descTable, one, _descs);
    }
}

bool PairedTexts::Read(const char* table, const std::string& language, Texts& texts)
{
    // One language is gathered apart, so a number that comes twice in it is an error, while the
    // same number in both languages isn't.
    Texts found;
    const bool isRead = ReadTexts(_gameDB, table, language, [&](int32_t index, std::string text) {
        if (!found.emplace(uint32_t(index), std::move(text)).second)
            throw std::invalid_argument("the text " + std::to_string(index) + " exists already");
    });
    found.merge(texts); // what it lacks stays
    texts = std::move(found);
    return isRead;
}

std::string PairedTexts::Find(const Texts& texts, uint32_t index)
{
    const auto text = texts.find(index);
    return text == texts.end() ? "" : text->second;
}
