/*
 * Gives each code point of a UTF-8 line its level where writing directions mix. Two tests return
 * an empty list early when nothing runs leftward. Otherwise WayOf sorts the code points into ways,
 * the first word sets the base level, and one pass gives blanks and signs a level from the words
 * on both sides.
 */
#include "engine/view/WritingLevels.h"

#include <algorithm>
#include <string>

#include "engine/basics/Text.h"

namespace {
enum class Way { None, Right, Left, Number }; // None: blanks and signs go with what stands around them

bool IsLeftward(char32_t letter)
{
    return (letter >= 0x590 && letter < 0x900) || (letter >= 0xFB1D && letter < 0xFE00)
        || (letter >= 0xFE70 && letter < 0xFEFF) || (letter >= 0x10800 && letter < 0x11000)
        || (letter >= 0x1E800 && letter < 0x1F000);
}

bool IsDigit(char32_t letter)
{
    return (letter >= '0' && letter <= '9') || (letter >= 0x660 && letter < 0x66A)
        || (letter >= 0x6F0 && letter < 0x6FA);
}

// A sign joins a number by its neighbours: the comma in "3,5" needs a digit on both sides, the "$"
// in "$5" on one.
Way WayOf(const std::u32string& text, size_t place)
{
    const char32_t letter = text[place];
    const bool isAfterDigit = place > 0 && IsDigit(text[place - 1]);
    const bool isBeforeDigit = place + 1 < text.size() && IsDigit(text[place + 1]);
    const auto isOneOf = [letter](std::u32string_view signs) { return signs.find(letter) != signs.npos; };
    if (IsDigit(letter) || (isAfterDigit && isBeforeDigit && isOneOf(U".,:/+-"))
        || ((isAfterDigit || isBeforeDigit) && isOneOf(U"$%#€£¥₩")))
        return Way::Number;
    // The digits at 0x660 and 0x6F0 lie within the leftward range, so the test for numbers has to
    // come first.
    if (IsLeftward(letter))
        return Way::Left;
    if (letter < 0x80)
        return (letter | 0x20) >= 'a' && (letter | 0x20) <= 'z' ? Way::Right : Way::None;
    const bool isSign = letter < 0xC0 || (letter >= 0x2000 && letter < 0x2C00) || (letter >= 0x3000 && letter < 0x3004)
        || (letter >= 0xFE00 && letter < 0xFE70) || (letter >= 0x1F000 && letter < 0x20000);
    return isSign ? Way::None : Way::Right;
}
} // namespace

std::vector<uint8_t> WritingLevels(std::string_view line)
{
    // The first bytes of such letters; what else has them is sorted out below.
    const auto mayBeLeftward = [](char c) {
        const auto byte = uint8_t(c);
        return (byte >= 0xD6 && byte <= 0xE0) || byte == 0xEF || byte == 0xF0;
    };
    if (std::ranges::none_of(line, mayBeLeftward))
        return {};
    const std::u32string text = ToCodePoints(line);
    if (std::ranges::none_of(text, IsLeftward))
        return {};

    std::vector<Way> ways;
    for (size_t i = 0; i < text.size(); ++i)
        ways.push_back(WayOf(text, i));
    // The first word says how the whole line runs.
    const auto first = std::ranges::find_if(ways, [](Way way) { return way == Way::Left || way == Way::Right; });
    const Way whole = first == ways.end() ? Way::Right : *first;
    const uint8_t base = whole == Way::Left;
    // Rightward text is on 0 in a rightward line, but on 2 in a leftward one, which is itself on
    // 1.
    const auto levelOf = [base](Way way) { return way == Way::Left ? uint8_t(1) : uint8_t(2 * base); };

    std::vector<uint8_t> levels;
    Way last = whole;
    while (levels.size() < text.size()) {
        const size_t start = levels.size();
        size_t end = start;
        while (end < text.size() && ways[end] == Way::None)
            ++end;
        const bool isNumber = end < text.size() && ways[end] == Way::Number; // goes with the word before it
        const Way next = end == text.size() ? whole : isNumber ? last : ways[end];
        // Blanks between words of one way take their level; between different ways they fall to
        // the base. With R and L for a rightward and a leftward letter, "R L 12 R" gives 0 0 1 1 2
        // 2 0 0.
        levels.resize(end, last == next ? levelOf(next) : base);
        if (end < text.size())
            levels.push_back(isNumber && last == Way::Left ? 2 : levelOf(next));
        last = next;
    }
    return levels;
}
