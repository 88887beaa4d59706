#pragma once
#include <cstdint>
#include <string>
#include <unordered_map>

namespace kuvbase {
class GameDB;
}

// The numbered texts that the player reads, in the current language. A number without a text gives an empty one.
class ClientStringScript {
public:
    explicit ClientStringScript(kuvbase::GameDB* gameDB)
        : _gameDB(gameDB)
    {
    }

    std::string GetString(int32_t index) const;
    // Another language than the current one is read from the database.
    std::string GetString(const std::string& language, int32_t index) const;

    void ReloadStringList(const std::string& language);

private:
    kuvbase::GameDB* const _gameDB;
    std::unordered_map<int32_t, std::string> _data;
    std::string _langCode;
};
