#pragma once
#include <cstdint>
#include <vector>

#include "engine/core/Maths.h"
#include "engine/view/PixelBox.h"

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

// What the quads of one draw call share.
struct DrawState {
    const Texture* Picture = nullptr; // none: white
    const Texture* Photo = nullptr;
    Effect Kind = Effect::None;
    Vector4 Values;
    PixelBox Clip;
    bool operator==(const DrawState&) const = default;
};

// Takes the quads of a frame and draws them. The only place that knows of the graphics chip, and it turns to it only
// when something is drawn; the thread needs a current OpenGL ES 2 context then.
class Canvas {
public:
    ~Canvas();

    void Begin(int width, int height);
    // Room for so many quads, four corners each: bottom left, top left, top right, bottom right. They join the draw
    // before them when its state is the same.
    Vertex* Quads(const DrawState& state, size_t count = 1);
    // False when the picture would be the last one.
    bool End();

    // Draws the frame on the window.
    void Draw();
    // Draws the frame into memory: red, green, blue, rows from the top down.
    std::vector<uint8_t> Capture();

    size_t QuadCount() const { return _frame.Used / 4; }
    size_t DrawCount() const { return _frame.Calls.size(); }

    // A texture's copy on the chip is no longer needed.
    static void Forget(uint32_t handle);

private:
    struct Call {
        DrawState State;
        uint32_t FirstQuad, EndQuad;
        uint32_t PictureStamp, PhotoStamp;
        bool operator==(const Call&) const = default;
    };
    struct Frame {
        int Width = 0, Height = 0;
        size_t Used = 0; // of the vertices
        std::vector<Vertex> Vertices;
        std::vector<Call> Calls;
    };

    void SetUp();
    void DrawQuads();
    void Bind(int unit, const Texture* texture);
    static void Upload(const Texture& texture);

    Frame _frame, _last;
    bool _ready = false;
    struct Program {
        uint32_t Id;
        int Screen, Values; // places of its parameters
    } _programs[4] = {};
    uint32_t _vertexBuffer = 0, _indexBuffer = 0, _white = 0, _target = 0, _targetTexture = 0;
    int _targetWidth = 0, _targetHeight = 0;
};
