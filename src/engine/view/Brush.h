#pragma once
#include "engine/view/Canvas.h"

class Camera;

// What a widget paints with: it turns places in the widget's own space into pixels, and knows what lies above it.
class Brush {
public:
    Canvas& Target;
    PixelBox Clip;
    float Alpha; // of everything above and of the widget itself

    bool& NeedsAnother; // set by what would look better in a further frame, though nothing changes

    // From the widget's space to pixels.
    Vector2 Origin, Right, Up;
    bool IsGliding;
    Vector2 ToPixels(float x, float y) const
    {
        return { Origin.X + Right.X * x + Up.X * y, Origin.Y + Right.Y * x + Up.Y * y };
    }
    // Neither turned nor tilted, as nearly everything is.
    bool IsUpright() const { return Right.Y == 0 && Up.X == 0; }
    // Its edges lie on whole pixels. What moves would jerk then, and glides instead.
    bool IsSharp() const { return IsUpright() && !IsGliding; }
    // Pixels that one interface unit takes.
    float Scale() const { return Up.Length(); }

    // Multiplied by its alpha and by all that lies above it, as vertices want it.
    uint32_t Tint(Colour colour) const;

    DrawState State(const Texture* picture) const
    {
        DrawState state;
        state.Picture = picture;
        state.Clip = Clip;
        return state;
    }
};
