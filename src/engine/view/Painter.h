#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "engine/view/ChangedParts.h"
#include "engine/view/PictureFile.h"
#include "engine/view/PixelBox.h"

class Canvas;
class Texture;
enum class Effect;

// Draws the frames of a canvas into a picture in memory, only where they have changed, and shows that. It turns to the
// GPU only when something is drawn; the thread needs a current OpenGL ES 2 context then.
class Painter {
public:
    Painter();
    ~Painter();

    // Draws a first picture on another thread, since drivers make ready for longer than a frame has. The function lends
    // the context to the thread that calls it, or takes it back, and says whether it could; this one has it again
    // afterwards.
    void Rehearse(int width, int height, std::function<bool(bool)> useContext);
    // False while something that the frame shows is missing: then the last picture stays, and the next frame asks
    // again.
    bool Prepare(const Canvas& canvas);
    void Draw(Canvas& canvas);
    // On the window: what was drawn since the last time, or all of it where the window may have lost its picture.
    void Show(bool isLost);
    // Red, green, blue, rows from the top down. Waits for whatever is missing.
    std::vector<uint8_t> Capture(Canvas& canvas);

private:
    struct Program {
        uint32_t Id;
        int Screen, Values; // places of its parameters
    };
    void FinishRehearsal();
    void SetUp();
    void TakeSize(Canvas& canvas);
    void DrawPart(const Canvas& canvas, const PixelBox& part);
    void DrawQuads(size_t first, size_t end);
    const Program& Use(Effect effect);
    void Bind(int unit, const Texture* texture);
    void TakeWritten(const Texture& texture);
    static void TakePacked(const Texture& texture);

    struct Rehearsal;
    std::unique_ptr<Rehearsal> _rehearsal; // until it is over
    bool _ready = false;
    Program _programs[4] = {};
    uint32_t _vertexBuffer = 0, _indexBuffer = 0, _white = 0;
    // The picture in memory.
    uint32_t _target = 0, _targetTexture = 0;
    int _width = 0, _height = 0;
    ChangedParts _unshown;
    bool _windowKeeps = false; // its picture from one frame to the next
    std::vector<Pixel> _rows; // on their way to the GPU
};
