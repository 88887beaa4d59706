/*
 * Opens one face of a font file twice over the same bytes: with FreeType to draw glyphs, with
 * HarfBuzz to shape and measure them. The size that drawing sets on the FreeType face therefore
 * doesn't touch the advances. Draw renders outlines as white pixels with coverage as alpha, and
 * hands fonts made of pictures to DrawColoured, which scales the pictures itself.
 */
#include "engine/view/FontFace.h"

#include <algorithm>
#include <cmath>
#include <hb-ot.h>
#include <iterator>
#include <stdexcept>
#include <string>

#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H
#include FT_TRUETYPE_TABLES_H

namespace {
// Lives as long as the program: fonts may end after everything else.
FT_Library Library()
{
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        if (FT_Init_FreeType(&made))
            throw std::runtime_error("FreeType doesn't start");
        return made;
    }();
    return library;
}

FT_Face Open(std::string_view file, int index)
{
    FT_Face face = nullptr;
    FT_New_Memory_Face(Library(), reinterpret_cast<const FT_Byte*>(file.data()), FT_Long(file.size()), index, &face);
    return face;
}
} // namespace

int FontFace::Count(std::string_view file)
{
    // Index -1 opens no particular face and only tells how many there are.
    const FT_Face face = Open(file, -1);
    const int count = face ? int(face->num_faces) : 0;
    FT_Done_Face(face);
    return count;
}

FontFace::FontFace(std::string_view file, int index)
    : _face(Open(file, index))
{
    static int last = 0;
    // Numbers go up and aren't given back, so glyphs remembered under a face's number aren't taken
    // for those of a later face at the same address.
    _number = ++last;
    if (!_face)
        throw std::runtime_error("the font has no face " + std::to_string(index));
    // The blob points into the file's bytes without a copy. The font holds the face and the face
    // holds the blob, so both can be let go below.
    hb_blob_t* blob = hb_blob_create(file.data(), unsigned(file.size()), HB_MEMORY_MODE_READONLY, nullptr, nullptr);
    hb_face_t* shape = hb_face_create(blob, unsigned(index));
    _shaper = hb_font_create(shape);
    _unitsPerEm = float(hb_face_get_upem(shape));
    hb_face_destroy(shape);
    hb_blob_destroy(blob);
    // The table has a height of capitals only from version 2 on; otherwise the default stays.
    // Rounding to fortieths brings 0.717 and 0.723 both to 0.725.
    const auto* measures = static_cast<const TT_OS2*>(FT_Get_Sfnt_Table(_face, FT_SFNT_OS2));
    // Lines are centred by their capitals. Weights of one family differ by a hair, and must share a baseline.
    if (measures && measures->version >= 2 && measures->sCapHeight > 0)
        _capHeight = std::round(float(measures->sCapHeight) / _unitsPerEm * 40) / 40;
}

FontFace::~FontFace()
{
    hb_font_destroy(_shaper);
    FT_Done_Face(_face);
}

float FontFace::AdvanceOf(uint32_t glyph) const
{
    // The font's scale is left at its default, the units per em, so the division gives em.
    return float(hb_font_get_glyph_h_advance(_shaper, glyph)) / _unitsPerEm;
}

FontFace::Image FontFace::Draw(uint32_t glyph, float pixels, int quarters, float outline) const
{
    // Pictures have no contour to widen, so their outline is an empty image. They also take no
    // shift by quarters.
    if (IsBitmap())
        return outline > 0 ? Image() : DrawColoured(glyph, pixels);
    Image image;
    FT_Glyph drawn = nullptr;
    // Sizes are in 64ths of a point, and at 72 dots per inch a point is a pixel.
    FT_Set_Char_Size(_face, 0, FT_F26Dot6(std::lround(pixels * 64)), 72, 72);
    if (FT_Load_Glyph(_face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) || FT_Get_Glyph(_face->glyph, &drawn))
        return image;
    if (outline > 0) {
        FT_Stroker stroker = nullptr;
        FT_Stroker_New(Library(), &stroker);
        // The radius is in 64ths of a pixel too.
        FT_Stroker_Set(stroker, FT_Fixed(outline * 64), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        // Only the outer border is kept. Filled, it covers the letter as well as the rim. The call
        // replaces the glyph and frees the old one, as the rendering below does, so one release at
        // the end is enough.
        FT_Glyph_StrokeBorder(&drawn, stroker, false, true);
        FT_Stroker_Done(stroker);
    }
    // A quarter of a pixel is 16 of 64 parts.
    FT_Vector shift { quarters * 16, 0 };
    if (FT_Glyph_To_Bitmap(&drawn, FT_RENDER_MODE_NORMAL, &shift, true) == 0) {
        const auto* bitmap = reinterpret_cast<FT_BitmapGlyph>(drawn);
        image.Width = int(bitmap->bitmap.width);
        image.Height = int(bitmap->bitmap.rows);
        image.Left = bitmap->left;
        image.Top = bitmap->top;
        for (int y = 0; y < image.Height; ++y) {
            // Rows can be longer in memory than the picture is wide, so the step is the pitch.
            const uint8_t* row = bitmap->bitmap.buffer + ptrdiff_t(y) * bitmap->bitmap.pitch;
            std::transform(row, row + image.Width, std::back_inserter(image.Pixels), [](uint8_t coverage) {
                return Pixel { 255, 255, 255, coverage };
            });
        }
    }
    FT_Done_Glyph(drawn);
    return image;
}

// Emoji come as pictures of one size.
FontFace::Image FontFace::DrawColoured(uint32_t glyph, float pixels) const
{
    Image image;
    if (FT_Select_Size(_face, 0) || FT_Load_Glyph(_face, glyph, FT_LOAD_COLOR)
        || _face->glyph->bitmap.pixel_mode != FT_PIXEL_MODE_BGRA)
        return image;
    const FT_Bitmap& drawn = _face->glyph->bitmap;
    // The size in the table is in 64ths of a pixel. A picture size of 128 drawn at 32 gives a
    // scale of 0.25.
    const float scale = pixels / (float(_face->available_sizes[0].y_ppem) / 64);
    const auto scaled = [scale](int size) { return int(std::lround(float(size) * scale)); };
    image.Width = scaled(int(drawn.width));
    image.Height = scaled(int(drawn.rows));
    image.Left = scaled(_face->glyph->bitmap_left);
    image.Top = scaled(_face->glyph->bitmap_top);
    image.IsColoured = true;
    // Each pixel is the mean of those that it covers. Theirs are multiplied by their alpha already.
    for (int y = 0; y < image.Height; ++y) {
        // From 10 rows to 4, row 1 covers rows 2 to 4. When the picture grows the span could be
        // empty, so it holds at least one row; the columns do the same.
        const int top = y * int(drawn.rows) / image.Height;
        const int bottom = std::max((y + 1) * int(drawn.rows) / image.Height, top + 1);
        for (int x = 0; x < image.Width; ++x) {
            const int left = x * int(drawn.width) / image.Width;
            const int right = std::max((x + 1) * int(drawn.width) / image.Width, left + 1);
            int sums[4] = {};
            for (int row = top; row < bottom; ++row) {
                // The bytes of a pixel are blue, green, red and alpha, so the remainder by 4 is
                // the channel.
                for (int i = left * 4; i < right * 4; ++i)
                    sums[i % 4] += drawn.buffer[ptrdiff_t(row) * drawn.pitch + i];
            }
            // Dividing by the sum of alpha takes the multiplication out again. Of four pixels, two
            // full red and two clear, red is 510 * 255 / 510 = 255 and alpha 510 / 4 = 127. The
            // least value of 1 keeps clear pixels from dividing by zero.
            const int alpha = std::max(sums[3], 1);
            const auto part = [&](int sum) { return uint8_t(std::min(sum * 255 / alpha, 255)); };
            image.Pixels.push_back(
                { part(sums[2]), part(sums[1]), part(sums[0]), uint8_t(sums[3] / ((bottom - top) * (right - left))) });
        }
    }
    return image;
}
