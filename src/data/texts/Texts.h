#pragma once
#include <functional>
#include <string>
#include <string_view>

namespace kuvbase {
class GameDB;
}

// Reads one language of a table of texts. Every "\n" that stands in a text as two characters becomes a line break.
// An error ends the reading and is logged; false then.
bool ReadTexts(kuvbase::GameDB* gameDB, std::string_view table, std::string_view langCode,
    const std::function<void(int32_t idx, std::string text)>& read);
std::string WithLineBreaks(std::string text);
