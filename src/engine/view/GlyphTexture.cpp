/*
 * Keeps drawn glyphs in one square texture, filled in rows from left to right. Find looks a glyph
 * up by face, size, shift and outline, and draws and places it the first time. When there is no
 * room, everything is dropped and the filling starts again, which makes places given out before
 * worthless; HasRestarted tells so, and doubles the side when it happens twice in a row.
 */
#include "engine/view/GlyphTexture.h"

#include <memory>

#include "engine/view/FontFace.h"

static constexpr int kWhiteSide = 4;

static std::unique_ptr<GlyphTexture> s_glyphs;

GlyphTexture& GlyphTexture::Get()
{
    if (!s_glyphs)
        s_glyphs.reset(new GlyphTexture);
    return *s_glyphs;
}

void GlyphTexture::Reset() { s_glyphs.reset(); }

void GlyphTexture::Restart()
{
    _slots.clear();
    if (!_texture || _texture->Width() != _side)
        _texture = Texture::CreateLarge(_side);
    else
        _texture->StartOver();
    // The white block lies in the corner, so plain areas can be drawn from the same texture as
    // letters.
    const auto pixels = _texture->WriteRows(0, kWhiteSide + 1);
    for (int y = 0; y < kWhiteSide; ++y)
        std::fill_n(pixels.begin() + ptrdiff_t(y) * _side, kWhiteSide, Pixel { 255, 255, 255, 255 });
    _x = kWhiteSide + 1;
    _y = 0;
    _rowHeight = kWhiteSide;
}

// The middle of the block, 2 pixels from each edge, so that smoothing meets only white.
Vector2 GlyphTexture::White() const { return Vector2 { 0.5f, 0.5f } * (kWhiteSide / float(_side)); }

bool GlyphTexture::HasRestarted()
{
    // Asking clears the mark. An answer without a restart also ends the count in a row.
    if (!std::exchange(_hasRestarted, false)) {
        _inARow = 0;
        return false;
    }
    // Twice for one picture: it needs more room.
    if (++_inARow > 1) {
        // It can't grow further, so the answer is no although the places have changed.
        if (_side == Texture::kMaxSide)
            return false;
        _side *= 2;
        Restart();
    }
    return true;
}

Vector2 GlyphTexture::Place(int width, int height)
{
    // The next row begins below the tallest image of this one, with a pixel between.
    if (_x + width + 1 > _side) {
        _x = 0;
        _y += _rowHeight + 1;
        _rowHeight = 0;
    }
    if (_y + height + 1 > _side) {
        _hasRestarted = true;
        Restart();
    }
    const Vector2 place { float(_x), float(_y) };
    _x += width + 1;
    _rowHeight = std::max(_rowHeight, height);
    return place;
}

const GlyphTexture::Slot& GlyphTexture::Find(
    const FontFace& face, uint32_t glyph, float pixels, int quarters, float outline)
{
    // Fonts come and go with the scenes: their faces need the most numbers.
    const uint64_t key = uint64_t(face.Number()) << 48 | uint64_t(glyph & 0xFFFF) << 32
        | uint64_t(std::lround(pixels * 64) & 0x3FFFF) << 14 | uint64_t(std::lround(outline * 16) & 0xFFF) << 2
        | uint64_t(quarters & 3);
    // Size counts in 64ths and outline in 16ths of a pixel: what rounds to the same numbers shares
    // a slot.
    const auto known = _slots.find(key);
    if (known != _slots.end())
        return known->second;

    const FontFace::Image image = face.Draw(glyph, pixels, quarters, outline);
    Slot slot;
    // An image that is empty or too big for the texture keeps an empty slot, so it isn't drawn
    // again at each call.
    if (image.Width > 0 && image.Height > 0 && image.Width + 4 < _side && image.Height + 8 < _side) {
        // A clear pixel all round keeps the edges of turned and stretched letters smooth.
        const int width = image.Width + 2, height = image.Height + 2;
        const Vector2 place = Place(width, height);
        const int left = int(place.X), top = int(place.Y);
        // The index below contains the top row, so it counts from the texture's beginning and not
        // from the first row asked for.
        const auto texture = _texture->WriteRows(top, top + height + 1);
        for (int y = 0; y < image.Height; ++y)
            std::copy_n(&image.Pixels[size_t(y * image.Width)], image.Width,
                &texture[size_t((top + 1 + y) * _side + left + 1)]);
        const float part = 1 / float(_side);
        // The clear rim moves the corner by one pixel to the left and up. The last four measures
        // are shares of the side.
        slot = { float(image.Left - 1), float(image.Top + 1), float(width), float(height), place.X * part,
            place.Y * part, (place.X + float(width)) * part, (place.Y + float(height)) * part, image.IsColoured };
    }
    // Entered only after Place, whose restart would have emptied the slots.
    return _slots.emplace(key, slot).first->second;
}
