#pragma once
#include <optional>
#include <string>
#include <unordered_map>

namespace kuvbase {
class GameDB;
}

// Finds the game's language for what a device is set to.
class LanguageMappingScript {
public:
    explicit LanguageMappingScript(kuvbase::GameDB* gameDB);

    // Looks for "zh-Hant", then "zh_TW", then "zh".
    std::optional<std::string> GetMappingCode(
        const std::string& language, const std::string& script, const std::string& country) const;

private:
    std::unordered_map<std::string, std::string> _dataTable;
};
