#pragma once
#include <cstdint>
#include <ft2build.h>
#include <hb.h>
#include <string_view>
#include <vector>
#include FT_FREETYPE_H

#include "engine/view/PictureFile.h"

// One face of a font file, with what FreeType and HarfBuzz need of it.
class FontFace {
public:
    // Throws when the file has no such face. The bytes must live as long as it does.
    FontFace(std::string_view file, int index);
    ~FontFace();
    FontFace(const FontFace&) = delete;

    static int Count(std::string_view file);

    uint32_t GlyphOf(char32_t letter) const { return FT_Get_Char_Index(_face, letter); }
    float AdvanceOf(uint32_t glyph) const; // em
    float CapHeight() const { return _capHeight; }
    bool IsBitmap() const { return !FT_IS_SCALABLE(_face); }
    hb_font_t* Shaper() const { return _shaper; }
    float UnitsPerEm() const { return _unitsPerEm; }
    int Number() const { return _number; } // its own among all faces

    struct Image {
        std::vector<Pixel> Pixels; // rows from the top down; white, unless it is coloured
        int Width = 0, Height = 0;
        bool IsColoured = false;
        int Left = 0, Top = 0; // from the origin to the image's top left corner, y up
    };
    // Moved right by quarters of a pixel; with an outline, what lies within so many pixels of the letter.
    Image Draw(uint32_t glyph, float pixels, int quarters, float outline) const;

private:
    Image DrawColoured(uint32_t glyph, float pixels) const;

    FT_Face _face = nullptr;
    hb_font_t* _shaper = nullptr;
    float _unitsPerEm = 1000, _capHeight = 0.7f;
    int _number;
};
