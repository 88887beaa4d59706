/*
 * Copies letters up to a limit, dropping control characters and, unless they are to stay, turning
 * line breaks into blanks.
 */
#include "base/text/CleanText.h"

#include "engine/basics/Text.h"

std::string CleanText(std::string_view text, size_t mostLetters, LineBreaks breaks)
{
    std::string clean;
    for (size_t count = 0; !text.empty() && count < mostLetters;) {
        char32_t letter = TakeLetter(text);
        if (letter == U'\n' && breaks == LineBreaks::AreBlanks)
            letter = U' ';
        // The last two ranges hold Unicode's controls for text direction.
        const bool isControl = (letter < U' ' && letter != U'\n') || (letter >= 0x7f && letter < 0xa0)
            || (letter >= 0x202a && letter <= 0x202e) || (letter >= 0x2066 && letter <= 0x2069);
        // Dropped letters don't count towards mostLetters.
        if (isControl)
            continue;
        AppendUtf8(clean, letter);
        ++count;
    }
    return clean;
}
