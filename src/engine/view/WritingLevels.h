#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

// How the letters of a line of text run, one level each: on odd levels from right to left, and each higher one lies
// within the one below. Arabic in an English line is on 1, a number in it on 2. Empty where everything runs to the
// right.
std::vector<uint8_t> WritingLevels(std::string_view line);
