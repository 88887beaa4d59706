#pragma once
#include <string>
#include <vector>

#include "engine/basics/OrderedMap.h"

namespace kuvbase {
class GameDB;
}

// The languages that the game speaks, with their own names.
class SupportLanguageScript {
public:
    explicit SupportLanguageScript(kuvbase::GameDB* gameDB);

    bool IsSupport(const std::string& code) const { return _dataTable.Find(code) != nullptr; }
    std::vector<std::string> GetCodes() const;
    // Empty for a language that isn't supported.
    std::string GetLocalName(const std::string& code) const;

private:
    OrderedMap<std::string, std::string> _dataTable;
};
