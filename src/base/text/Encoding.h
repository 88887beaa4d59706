#pragma once
#include <string>
#include <string_view>

// Text from one encoding to another, both by their usual names: "utf-8", "utf-16le", "latin1"… Throws for an unknown
// name and for text that either of them can't hold.
std::string Recode(std::string_view text, const std::string& from, const std::string& to);
