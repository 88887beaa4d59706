#include "data/texts/PairedTexts.h"

#include <stdexcept>

#include "data/texts/Texts.h"

void PairedTexts::ReloadStringList(const std::string& language)
{
    _langCode = language;
    if (!_gameDB)
        return;
    _titles.clear();
    _descs.clear();
    if (Read(_titleTable, _titles))
        Read(_descTable, _descs);
}

bool PairedTexts::Read(const char* table, Texts& texts)
{
    return ReadTexts(_gameDB, table, _langCode, [&](int32_t index, std::string text) {
        if (!texts.emplace(uint32_t(index), std::move(text)).second)
            throw std::invalid_argument("the text " + std::to_string(index) + " exists already");
    });
}

std::string PairedTexts::Find(const Texts& texts, uint32_t index)
{
    const auto text = texts.find(index);
    return text == texts.end() ? "" : text->second;
}
