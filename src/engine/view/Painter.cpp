/*
 * Draws the quads of a Canvas into a picture that outlives the frame, then copies that picture to
 * the window. Draw renews only the boxes that the canvas marks as changed and notes them in
 * _unshown; Show copies those and empties the list. Prepare belongs before Draw: it takes over
 * textures that other threads have packed and says whether the frame is complete. A rehearsal on a
 * worker may hold the GL context at first, and until it is over Prepare returns false without
 * touching GL.
 */
#include "engine/view/Painter.h"

#include <EGL/egl.h>
#include <GLES2/gl2.h>
#include <atomic>
#include <cstddef>
#include <string>

#include "engine/basics/Doing.h"
#include "engine/basics/Log.h"
#include "engine/core/Workers.h"
#include "engine/view/Canvas.h"
#include "engine/view/PackedPicture.h"

// Indices have 16 bits.
static constexpr size_t kQuadsPerCall = 16384;

// Places are in pixels from the lower left: x 270 on a screen 1080 wide gives a view of 0.25, and
// 0.25 * 2 - 1 = -0.5 for GL.
static constexpr char kVertexShader[] = R"(
attribute vec2 place; attribute vec2 part; attribute vec4 colour; attribute vec2 inside;
uniform vec2 screen;
varying highp vec2 uv; varying highp vec2 at; varying highp vec2 view; varying vec4 tint;
void main() {
    uv = part; at = inside; tint = colour; view = place / screen;
    gl_Position = vec4(view * 2.0 - 1.0, 0, 1);
})";

// Link puts this before each effect's body, so all have the same inputs. A uniform that a body
// doesn't use has the location -1, which GL ignores when it is set.
static constexpr char kFragmentStart[] = R"(
precision highp float;
varying highp vec2 uv; varying highp vec2 at; varying highp vec2 view; varying vec4 tint;
uniform sampler2D picture; uniform sampler2D photo; uniform vec4 values; uniform vec2 screen;
)";

// A little sharper than what the GPU would choose: at half size both give the same, below that edges stay crisp.
static constexpr const char* kFragmentShaders[] = {
    // None
    "void main() { gl_FragColor = texture2D(picture, uv, -0.5) * tint; }",
    // MaskedPhoto; values: the share of the photo that is shown
    R"(void main() {
        vec2 place = (vec2(at.x, 1.0 - at.y) - 0.5) * values.xy + 0.5;
        gl_FragColor = texture2D(photo, place, -0.5) * texture2D(picture, uv, -0.5).a * tint;
    })",
    // LightBand; values: where the light is
    R"(void main() {
        float way = at.x + at.y * 0.4 - values.x;
        float light = smoothstep(0.14, 0.12, abs(way)) + smoothstep(0.05, 0.03, abs(way - 0.24));
        gl_FragColor = texture2D(picture, uv, -0.5).a * tint * light;
    })",
    // FocusHole; values: centre and size in the view
    R"(void main() {
        vec2 beyond = (abs(view - values.xy) - values.zw * 0.5) * screen;
        gl_FragColor = texture2D(picture, uv, -0.5) * tint * clamp(max(beyond.x, beyond.y) + 0.5, 0.0, 1.0);
    })",
};

namespace {
// A refusal goes to the log with the driver's message; the shader's name is returned either way.
GLuint Compile(GLenum kind, const std::string& source)
{
    const GLuint shader = glCreateShader(kind);
    const char* text = source.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    GLint done = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &done);
    if (!done) {
        char message[1024] = {};
        glGetShaderInfoLog(shader, sizeof message, nullptr, message);
        EngineLog::Error(std::string("A shader was refused: ") + message);
    }
    return shader;
}

GLuint Link(const char* fragment)
{
    const GLuint program = glCreateProgram();
    const GLuint shaders[] = { Compile(GL_VERTEX_SHADER, kVertexShader),
        Compile(GL_FRAGMENT_SHADER, std::string(kFragmentStart) + fragment) };
    for (const GLuint shader : shaders)
        glAttachShader(program, shader);
    const char* const attributes[] = { "place", "part", "colour", "inside" };
    // Takes effect only at the next linking, so it comes before it. DrawQuads sets its pointers
    // for the same numbers 0 to 3, which lets all programs share one vertex layout.
    for (GLuint i = 0; i < 4; ++i)
        glBindAttribLocation(program, i, attributes[i]);
    glLinkProgram(program);
    // Only marks them: GL keeps attached shaders until their program is deleted.
    for (const GLuint shader : shaders)
        glDeleteShader(shader);
    // glUniform1i acts on the program in use. DrawPart binds the picture to unit 0 and the photo
    // to unit 1.
    glUseProgram(program);
    glUniform1i(glGetUniformLocation(program, "picture"), 0);
    glUniform1i(glGetUniformLocation(program, "photo"), 1);
    return program;
}
} // namespace

// A first frame with everything that drivers tell apart: programs, pictures with and without smaller copies, and sides
// of a power of two or not.
struct Painter::Rehearsal {
    Canvas Frame;
    const Asset<Texture> Letters = Texture::Create(4, 4), Drawing = Texture::Create(3, 3),
                         Large = Texture::Create(3, 3), Mask = Texture::Create(4, 4);
    const std::function<bool(bool)> UseContext;
    // Shared, because the other thread still wakes this one when the rest is gone.
    const std::shared_ptr<std::atomic<bool>> IsOver = std::make_shared<std::atomic<bool>>(false);

    Rehearsal(int width, int height, std::function<bool(bool)> useContext)
        : UseContext(std::move(useContext))
    {
        Letters->SetWithoutMipmaps();
        Large->SetWithoutMipmaps();
        Frame.Begin(width, height);
        Add(Effect::None, Letters);
        Add(Effect::None, Drawing);
        Add(Effect::None, Large);
        Add(Effect::MaskedPhoto, Mask, Drawing);
        Add(Effect::MaskedPhoto, Mask, Large);
        Add(Effect::LightBand, Drawing);
        // Without a picture, Bind puts in the white pixel.
        Add(Effect::FocusHole, nullptr);
        Frame.End();
    }
    void Add(Effect effect, const Asset<Texture>& picture, const Asset<Texture>& photo = nullptr)
    {
        Vertex* const quad = Frame.Quads({ picture.Get(), photo.Get(), effect, {}, { 0, 0, 8, 8 } });
        // The corners go around the square, as the index pattern 0 1 2, 0 2 3 expects.
        quad[0] = {};
        quad[1] = { .Y = 8 };
        quad[2] = { .X = 8, .Y = 8 };
        quad[3] = { .X = 8 };
    }
};

Painter::Painter() = default;

Painter::~Painter()
{
    // Comes first, because the worker draws with this object and holds the context that the
    // deletions need. Without _ready, no Draw has run and there are no GL names to delete.
    FinishRehearsal();
    if (!_ready)
        return;
    for (const Program& program : _programs)
        glDeleteProgram(program.Id);
    const GLuint buffers[] = { _vertexBuffer, _indexBuffer };
    glDeleteBuffers(2, buffers);
    const GLuint textures[] = { _white, _targetTexture };
    glDeleteTextures(2, textures);
    glDeleteFramebuffers(1, &_target);
}

void Painter::Rehearse(int width, int height, std::function<bool(bool)> useContext)
{
    // A context can be current on one thread only, so this one lets go before the worker takes it.
    // The call also has to precede the move of the function.
    useContext(false);
    _rehearsal = std::make_unique<Rehearsal>(width, height, std::move(useContext));
    Workers::Do([this, &rehearsal = *_rehearsal, isOver = _rehearsal->IsOver] {
        // When the worker can't get the context it draws nothing, but IsOver is set all the same,
        // or FinishRehearsal would wait forever.
        if (rehearsal.UseContext(true)) {
            Draw(rehearsal.Frame);
            rehearsal.Frame._changes.Add({ 0, 0, 4, 4 }); // a part takes another way through some drivers
            Draw(rehearsal.Frame);
            Show(true);
            // Waits until the GPU has carried everything out, so that no rehearsal work is pending
            // when the context is handed back.
            glFinish();
            rehearsal.UseContext(false);
        }
        *isOver = true;
        isOver->notify_all();
    });
}

void Painter::FinishRehearsal()
{
    if (!_rehearsal)
        return;
    // Blocks while the value is false, and returns at once when the worker is done. Only then may
    // this thread take the context back and drop the frame that the worker was drawing.
    _rehearsal->IsOver->wait(false);
    _rehearsal->UseContext(true);
    _rehearsal.reset();
}

void Painter::SetUp()
{
    GpuTexture::CleanUp();
    // The clean-up above runs at every Draw, the rest only at the first, which may be the
    // rehearsal's.
    if (std::exchange(_ready, true))
        return;
    // Use looks a program up by the value of its Effect, so the shaders must stand in the order of
    // that enum.
    for (size_t i = 0; i < std::size(_programs); ++i) {
        const GLuint id = Link(kFragmentShaders[i]);
        _programs[i] = { id, glGetUniformLocation(id, "screen"), glGetUniformLocation(id, "values") };
    }
    std::vector<uint16_t> indices;
    // Quad 1 gives 4 5 6, 4 6 7. The last quad ends at 16383 * 4 + 3 = 65535, the largest index
    // that 16 bits hold.
    for (size_t quad = 0; quad < kQuadsPerCall; ++quad) {
        for (const int corner : { 0, 1, 2, 0, 2, 3 })
            indices.push_back(uint16_t(quad * 4 + size_t(corner)));
    }
    glGenBuffers(1, &_vertexBuffer);
    glGenBuffers(1, &_indexBuffer);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indexBuffer);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * 2), indices.data(), GL_STATIC_DRAW);
    const uint32_t white = 0xFFFFFFFF;
    _white = GpuTexture::Make(1, 1, &white);
}

// --- textures

// Pixels that the game has written, and may write again.
void Painter::TakeWritten(const Texture& texture)
{
    // References, so that the reset at the end marks the texture itself as taken. They are rows,
    // and the end is not included.
    int &first = texture._changedFrom, &end = texture._changedEnd;
    const int width = texture._width, height = texture._height;
    if (first >= end || texture._pixels.empty())
        return;
    const Doing doing("takes to the GPU", texture.Name());
    // The smaller copies are made from all the pixels, so even one changed row remakes the whole
    // texture.
    if (texture._mipmaps) {
        glDeleteTextures(1, &texture._handle);
        texture._handle = GpuTexture::Make(MakeLevels({ width, height, texture._pixels }));
    } else {
        // Here only the changed rows travel: from 10 to 14 in a picture 256 wide, that is 4 * 256
        // = 1024 pixels.
        _rows.resize(size_t(end - first) * size_t(width));
        const auto changed = texture.Pixels().subspan(size_t(first) * size_t(width), _rows.size());
        // Draw blends with GL_ONE for the source, which expects colours already multiplied by
        // their alpha.
        std::ranges::transform(changed, _rows.begin(), &MultiplyByAlpha);
        if (texture._handle == 0)
            texture._handle = GpuTexture::Make(width, height, nullptr);
        glBindTexture(GL_TEXTURE_2D, texture._handle);
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, first, width, end - first, GL_RGBA, GL_UNSIGNED_BYTE, _rows.data());
    }
    first = end = 0;
}

void Painter::TakePacked(const Texture& texture)
{
    Texture::Packed& packed = *texture._packed;
    // A different width is only reported; the picture is used all the same.
    if (packed.Width != texture._width)
        EngineLog::Error("The picture " + texture.Name() + " is damaged");
    // Without a handle the levels are not on the GPU yet, and this thread takes them there.
    if (packed.Handle == 0) {
        const Doing doing("takes to the GPU", texture.Name());
        packed.TakeToGpu();
    }
    // Packed forgets its handle when it is destroyed, so the handle is taken out first and then
    // belongs to the texture.
    texture._handle = std::exchange(packed.Handle, 0);
    texture._packed.reset();
}

bool Painter::Prepare(const Canvas& canvas)
{
    // The worker may have the context now, so this thread must not call GL yet.
    if (_rehearsal && !*_rehearsal->IsOver)
        return false;
    FinishRehearsal();
    bool isWhole = true;
    // Goes on after a picture that isn't ready, so that the others are taken over meanwhile. One
    // that several calls use is taken once, since TakePacked resets _packed.
    for (const Canvas::Call& call : canvas._frame.Calls) {
        for (const Texture* const texture : { call.State.Picture, call.State.Photo }) {
            if (!texture || !texture->_packed)
                continue;
            if (texture->_packed->IsReady)
                TakePacked(*texture);
            else
                isWhole = false;
        }
    }
    return isWhole;
}

void Painter::Bind(int unit, const Texture* texture)
{
    glActiveTexture(GL_TEXTURE0 + GLenum(unit));
    // May make a new handle, so it comes before the handle is read below.
    if (texture)
        TakeWritten(*texture);
    glBindTexture(GL_TEXTURE_2D, texture && texture->_handle ? texture->_handle : _white);
}

// --- drawing

const Painter::Program& Painter::Use(Effect effect)
{
    const Program& program = _programs[size_t(effect)];
    glUseProgram(program.Id);
    // Uniforms belong to their program. Setting the size at each use also reaches a program that
    // was idle when the size changed.
    glUniform2f(program.Screen, float(_width), float(_height));
    return program;
}

// A new picture in memory when the screen has another size.
void Painter::TakeSize(Canvas& canvas)
{
    const int width = canvas._frame.Width, height = canvas._frame.Height;
    if (_width == width && _height == height)
        return;
    _width = width;
    _height = height;
    // GL ignores the name 0, so the first call needs no case of its own.
    glDeleteTextures(1, &_targetTexture);
    _targetTexture = GpuTexture::Make(width, height, nullptr, true);
    if (_target == 0)
        glGenFramebuffers(1, &_target);
    glBindFramebuffer(GL_FRAMEBUFFER, _target);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, _targetTexture, 0);
    // The new picture has no content yet, so all of it has to be drawn.
    canvas._changes.Add({ 0, 0, width, height });
}

// GL wants a corner and a size: Left 10 and Right 30 become x 10 and width 20.
static void Cut(const PixelBox& box) { glScissor(box.Left, box.Bottom, box.Right - box.Left, box.Top - box.Bottom); }

void Painter::Draw(Canvas& canvas)
{
    const Canvas::Frame& frame = canvas._frame;
    SetUp();
    // Must run before the loop over the changes, because a new size adds the whole screen to them.
    TakeSize(canvas);
    glBindFramebuffer(GL_FRAMEBUFFER, _target);
    glViewport(0, 0, _width, _height);
    glEnable(GL_SCISSOR_TEST);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glBindBuffer(GL_ARRAY_BUFFER, _vertexBuffer);
    // All vertices go up once, and each changed part draws its share of them.
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(frame.Used * sizeof(Vertex)), frame.Vertices.data(), GL_STREAM_DRAW);
    for (const PixelBox& part : canvas._changes.Boxes()) {
        DrawPart(canvas, part.And({ 0, 0, _width, _height }));
        _unshown.Add(part);
    }
    canvas._changes.Clear();
}

void Painter::DrawPart(const Canvas& canvas, const PixelBox& part)
{
    if (part.IsEmpty())
        return;
    // glClear obeys the scissor, so the pixels outside the part survive.
    Cut(part);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    for (const Canvas::Call& call : canvas._frame.Calls) {
        const PixelBox clip = call.State.Clip.And(part);
        const auto isOutside = [&](size_t quad) { return BoundsOf(canvas._frame.Quad(quad)).And(clip).IsEmpty(); };
        // Trims only the two ends: if of the quads 10 to 19 the quads 10, 11, 14 and 19 lie
        // outside, 12 to 18 are drawn and the scissor hides 14. What remains is one unbroken range
        // in its old order, which blending depends on.
        size_t first = call.FirstQuad, end = call.EndQuad;
        while (first < end && isOutside(first))
            ++first;
        while (first < end && isOutside(end - 1))
            --end;
        if (first == end)
            continue;
        Cut(clip);
        const Vector4& v = call.State.Values;
        glUniform4f(Use(call.State.Kind).Values, v.X, v.Y, v.Z, v.W);
        Bind(1, call.State.Photo);
        Bind(0, call.State.Picture);
        DrawQuads(first, end);
    }
}

void Painter::DrawQuads(size_t first, size_t end)
{
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indexBuffer);
    // 40000 quads take three calls, of 16384, 16384 and 7232. The indices start at 0 in each, so
    // the pointers move on by four vertices a quad instead. They refer to the array buffer that
    // the caller has bound.
    for (; first < end; first += kQuadsPerCall) {
        const auto attribute = [&](GLuint index, GLint size, GLenum type, GLboolean normalized, size_t offset) {
            glEnableVertexAttribArray(index);
            glVertexAttribPointer(index, size, type, normalized, sizeof(Vertex),
                reinterpret_cast<const void*>(first * 4 * sizeof(Vertex) + offset));
        };
        attribute(0, 2, GL_FLOAT, GL_FALSE, offsetof(Vertex, X));
        attribute(1, 2, GL_FLOAT, GL_FALSE, offsetof(Vertex, U));
        attribute(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, offsetof(Vertex, Tint));
        attribute(3, 2, GL_UNSIGNED_SHORT, GL_TRUE, offsetof(Vertex, InX));
        const size_t count = std::min(end - first, kQuadsPerCall);
        glDrawElements(GL_TRIANGLES, GLsizei(count * 6), GL_UNSIGNED_SHORT, nullptr);
    }
}

void Painter::Show(bool isLost)
{
    // A window that comes back may be another surface.
    if (isLost)
        _windowKeeps = eglSurfaceAttrib(
            eglGetCurrentDisplay(), eglGetCurrentSurface(EGL_DRAW), EGL_SWAP_BEHAVIOR, EGL_BUFFER_PRESERVED);
    // A window that doesn't keep its pixels after a swap needs the whole picture each time, not
    // just the new parts.
    if (isLost || !_windowKeeps)
        _unshown.Add({ 0, 0, _width, _height });
    const auto width = float(_width), height = float(_height);
    const Vertex corners[] = { { 0, 0, 0, 0, 0xFFFFFFFF, 0, 0 }, { 0, height, 0, 1, 0xFFFFFFFF, 0, 0 },
        { width, height, 1, 1, 0xFFFFFFFF, 0, 0 }, { width, 0, 1, 0, 0xFFFFFFFF, 0, 0 } };
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glViewport(0, 0, _width, _height);
    glEnable(GL_SCISSOR_TEST);
    glDisable(GL_BLEND);
    glBindBuffer(GL_ARRAY_BUFFER, _vertexBuffer);
    // Replaces the frame's vertices in the shared buffer; Draw uploads its own again each time.
    glBufferData(GL_ARRAY_BUFFER, sizeof corners, corners, GL_STREAM_DRAW);
    Use(Effect::None);
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, _targetTexture);
    for (const PixelBox& part : _unshown.Boxes()) {
        Cut(part);
        // The quad covers the whole window, and the scissor lets through only this part.
        DrawQuads(0, 1);
    }
    _unshown.Clear();
}

std::vector<uint8_t> Painter::Capture(Canvas& canvas)
{
    // Prepare doesn't wait for pictures, so one still in work would be missing from the capture.
    for (const Canvas::Call& call : canvas._frame.Calls) {
        for (const Texture* const texture : { call.State.Picture, call.State.Photo }) {
            if (texture && texture->_packed)
                texture->_packed->IsReady.wait(false);
        }
    }
    // Waits for the worker here, since Prepare would turn back while a rehearsal is running.
    FinishRehearsal();
    Prepare(canvas);
    Draw(canvas);
    std::vector<uint8_t> pixels(size_t(_width) * size_t(_height) * 4);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    // Draw leaves _target bound, so this reads the painter's own picture and not the window.
    glReadPixels(0, 0, _width, _height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());

    std::vector<uint8_t> rows(size_t(_width) * size_t(_height) * 3);
    uint8_t* out = rows.data();
    // GL gives the lowest row first, while the result begins with the top one. Alpha is dropped: a
    // row of 2 pixels is 8 bytes in and 6 out.
    for (int y = _height - 1; y >= 0; --y) {
        const uint8_t* in = &pixels[size_t(y) * size_t(_width) * 4];
        for (int x = 0; x < _width; ++x, in += 4, out += 3)
            std::copy(in, in + 3, out);
    }
    return rows;
}
