#pragma once
#include <string>
#include <string_view>

// What a stranger has written, as it may be shown: it isn't endless, and nothing in it moves other text about.
enum class LineBreaks { AreBlanks, Stay };
std::string CleanText(std::string_view text, size_t mostLetters, LineBreaks breaks = LineBreaks::AreBlanks);

// Social networks know longer ones than the game does.
inline std::string PlayerName(std::string_view name) { return CleanText(name, 50); }
// At a table it begins lines of chat and log: what wrapped there would look like another player's line.
inline std::string NameAtTable(std::string_view name) { return CleanText(name, 20); }
