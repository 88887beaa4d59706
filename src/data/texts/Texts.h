#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace kuvbase {
class GameDB;
}

// In which order a table of texts is read for this language: what it lacks stays in the default one.
std::vector<std::string> WithDefaultLanguage(const std::string& langCode);
// Reads one language of a table of texts, except for empty ones. Every "\n" that stands in a text as two characters
// becomes a line break. An error ends the reading and is logged; false then.
bool ReadTexts(kuvbase::GameDB* gameDB, std::string_view table, std::string_view langCode,
    const std::function<void(int32_t idx, std::string text)>& read);
std::string WithLineBreaks(std::string text);
