#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Maths.h"
#include "engine/view/Font.h"

// A text cut into lines. Measures are in em.
class TextLayout {
public:
    struct Line {
        size_t FirstGlyph, EndGlyph;
        size_t FirstLetter, EndLetter; // in the text
        float Width;
    };
    // What markup asks for, from a letter on.
    struct Mark {
        size_t FromLetter;
        bool HasColour, IsStruck;
        Colour Tint;
    };

    std::vector<Glyph> Glyphs; // in the order of the text; each line's begin at 0
    std::vector<Line> Lines;
    std::vector<Mark> Marks;
    float Size = 0; // interface units an em
    bool CutsWords = false; // one was too long for a line

    float Width() const; // of the longest line

    // A width of 0: no line is broken except at line feeds.
    void Make(const Font& font, std::string_view text, float width);
    // Makes the lines about equally long, as far as their number stays: no word is left alone on the last one, nor
    // beside the end of a sentence.
    void Balance(const Font& font, std::string_view text, float width);
    // Cuts a line so that it ends in "…".
    void Shorten(const Font& font, Line& line, float width);
    // The last step: what is written from right to left is moved to where it is read.
    void PutInOrder();

    // Takes "[rrggbb]", "[-]", "[s]" and "[/s]" out of a text and notes them.
    std::string ReadMarkup(std::string_view text);

private:
    void BreakLine(size_t firstGlyph, size_t firstLetter, size_t endLetter, std::string_view text, float width);
    void Add(size_t firstGlyph, size_t endGlyph, size_t firstLetter, size_t endLetter);
};
