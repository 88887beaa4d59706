#pragma once
#include <array>
#include <cstdint>
#include <unordered_map>

#include "engine/core/Maths.h"
#include "engine/view/Font.h"
#include "engine/view/SystemFonts.h"
#include "engine/view/Texture.h"

// All letters on the screen share this one texture. They are drawn at the very size in which they are shown.
class GlyphTexture {
public:
    static GlyphTexture& Get();

    struct Slot {
        float Left = 0, Top = 0, Width = 0, Height = 0; // pixels from the letter's origin, y up; 0 wide: nothing to see
        float U0 = 0, V0 = 0, U1 = 0, V1 = 0;
        bool IsColoured = false;
    };
    const Slot& Find(const FontFace& face, uint32_t glyph, float pixels, int quarters, float outline = 0);
    // A spot that is white all over, for lines and marks.
    Vector2 White() const;

    const Texture* Picture() const { return _texture.Get(); }
    // True when it was full and began anew meanwhile: what was painted since the last question shows rubble.
    bool HasRestarted();

    // What labels without a font of their own share.
    Asset<Font> BuiltInFont;
    // Lines of text point into them: once one was needed, it stays.
    std::array<Asset<Font>, 2> FallbackFonts;
    SystemFonts System;

    // Of the running app's view.
    static void Reset();

private:
    GlyphTexture() { Restart(); }
    void Restart();
    // A free place of this size; restarts when there is none.
    Vector2 Place(int width, int height);

    int _side = 1024;
    int _x = 0, _y = 0, _rowHeight = 0;
    Asset<Texture> _texture;
    std::unordered_map<uint64_t, Slot> _slots;
    bool _hasRestarted = false;
    int _inARow = 0; // restarts for one picture
};
