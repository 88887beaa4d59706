#pragma once
#include "engine/core/Maths.h"

// To the nearest whole pixel, halves upward. Several times faster than std::round, which may call a function.
inline float ToWholePixel(float place)
{
    const float up = place + 0.5f;
    const auto cut = float(int(up));
    return cut - float(cut > up);
}

// An upright part of the screen, in whole pixels from the bottom-left corner.
struct PixelBox {
    int Left = 0, Bottom = 0, Right = 0, Top = 0;

    bool IsEmpty() const { return Right <= Left || Top <= Bottom; }
    bool Contains(Vector2 pixel) const
    {
        return pixel.X >= float(Left) && pixel.Y >= float(Bottom) && pixel.X < float(Right) && pixel.Y < float(Top);
    }
    PixelBox And(const PixelBox& other) const
    {
        return { std::max(Left, other.Left), std::max(Bottom, other.Bottom), std::min(Right, other.Right),
            std::min(Top, other.Top) };
    }
    bool operator==(const PixelBox&) const = default;
};
