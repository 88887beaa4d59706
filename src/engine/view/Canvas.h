#pragma once
#include <cstdint>
#include <vector>

#include "engine/core/Maths.h"
#include "engine/view/ChangedParts.h"

class Texture;

enum class Effect {
    None,
    MaskedPhoto, // a second picture, cut by the first
    LightBand, // a slanted light runs over the picture
    FocusHole, // a cover, open inside a rectangle
};

struct Vertex {
    float X, Y; // pixels
    float U, V; // place in the texture, 0 to 1 from the top left corner
    uint32_t Tint; // multiplied by its alpha
    uint16_t InX, InY; // place in the widget, 0 to 65535 from the bottom left corner
};

// All pixels that these quads, one at least, may touch.
PixelBox BoundsOf(const Vertex* quads, size_t count = 1);

// What the quads of one draw call share.
struct DrawState {
    const Texture* Picture = nullptr; // none: white
    const Texture* Photo = nullptr;
    Effect Kind = Effect::None;
    Vector4 Values;
    PixelBox Clip;
    bool operator==(const DrawState&) const = default;
};

// Takes the quads of a frame, and knows where they differ from those before. The painter draws them.
class Canvas {
public:
    // Once more before the end: that frame is made anew.
    void Begin(int width, int height);
    // Room for so many quads, four corners each: bottom left, top left, top right, bottom right. They join the draw
    // before them when its state is the same.
    Vertex* Quads(const DrawState& state, size_t count = 1);
    // False when the picture would be the last one.
    bool End();

    size_t QuadCount() const { return _frame.Used / 4; }
    size_t DrawCount() const { return _frame.Calls.size(); }

private:
    friend class Painter;
    struct Call {
        DrawState State;
        uint32_t FirstQuad, EndQuad;
        uint32_t PictureStamp, PhotoStamp;
    };
    struct Frame {
        int Width = 0, Height = 0;
        size_t Used = 0; // of the vertices
        std::vector<Vertex> Vertices;
        std::vector<Call> Calls;

        const Vertex* Quad(size_t quad) const { return &Vertices[quad * 4]; }
    };

    void FindChanges();
    void Compare(const Call& last, const Call& call);
    void AddChanged(const Frame& frame, const Call& call, size_t firstQuad, size_t endQuad);

    Frame _frame, _last;
    bool _isBegun = false;
    ChangedParts _changes; // since the painter drew
};
