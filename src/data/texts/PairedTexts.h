#pragma once
#include <cstdint>
#include <string>
#include <unordered_map>

namespace kuvbase {
class GameDB;
}

// Two tables of texts that belong together, titles with their descriptions, in the current language. A number without
// a text gives an empty one.
class PairedTexts {
public:
    void ReloadStringList(const std::string& language);

protected:
    using Texts = std::unordered_map<uint32_t, std::string>;

    PairedTexts(kuvbase::GameDB* gameDB, const char* titleTable, const char* descTable)
        : _gameDB(gameDB)
        , _titleTable(titleTable)
        , _descTable(descTable)
    {
    }
    static std::string Find(const Texts& texts, uint32_t index);

    Texts _titles, _descs;

private:
    bool Read(const char* table, const std::string& language, Texts& texts);

    kuvbase::GameDB* const _gameDB;
    const char *const _titleTable, *const _descTable;
};
