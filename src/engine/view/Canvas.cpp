#include "engine/view/Canvas.h"

#include <GLES2/gl2.h>
#include <cstddef>
#include <cstring>
#include <mutex>
#include <string>

#include "engine/basics/Log.h"
#include "engine/view/Texture.h"

// Indices have 16 bits.
static constexpr size_t kQuadsPerCall = 16384;

static constexpr char kVertexShader[] = R"(
attribute vec2 place; attribute vec2 part; attribute vec4 colour; attribute vec2 inside;
uniform vec2 screen;
varying highp vec2 uv; varying highp vec2 at; varying highp vec2 view; varying vec4 tint;
void main() {
    uv = part; at = inside; tint = colour; view = place / screen;
    gl_Position = vec4(view * 2.0 - 1.0, 0, 1);
})";

static constexpr char kFragmentStart[] = R"(
precision highp float;
varying highp vec2 uv; varying highp vec2 at; varying highp vec2 view; varying vec4 tint;
uniform sampler2D picture; uniform sampler2D photo; uniform vec4 values; uniform vec2 screen;
)";

// A little sharper than what the chip would choose: at half size both give the same, below that edges stay crisp.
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
// Textures may end on any thread and after the context.
std::mutex s_forgottenLock;
std::vector<GLuint> s_forgotten;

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
    for (GLuint i = 0; i < 4; ++i)
        glBindAttribLocation(program, i, attributes[i]);
    glLinkProgram(program);
    for (const GLuint shader : shaders)
        glDeleteShader(shader);
    glUseProgram(program);
    glUniform1i(glGetUniformLocation(program, "picture"), 0);
    glUniform1i(glGetUniformLocation(program, "photo"), 1);
    return program;
}

GLuint MakeTexture(int width, int height, const void* pixels)
{
    GLuint handle = 0;
    glGenTextures(1, &handle);
    glBindTexture(GL_TEXTURE_2D, handle);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    return handle;
}

// Smaller copies need sides of a power of two, or a chip that can do more than it must.
bool CanHaveMipmaps(int width, int height)
{
    static const bool anySize = [] {
        const auto* extensions = reinterpret_cast<const char*>(glGetString(GL_EXTENSIONS));
        return extensions && std::strstr(extensions, "GL_OES_texture_npot");
    }();
    return anySize || ((width & (width - 1)) == 0 && (height & (height - 1)) == 0);
}
} // namespace

void Canvas::Forget(uint32_t handle)
{
    if (handle == 0)
        return;
    const std::lock_guard lock(s_forgottenLock);
    s_forgotten.push_back(handle);
}

Canvas::~Canvas()
{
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

void Canvas::Begin(int width, int height)
{
    std::swap(_frame, _last);
    _frame.Width = width;
    _frame.Height = height;
    _frame.Used = 0;
    _frame.Calls.clear();
}

Vertex* Canvas::Quads(const DrawState& state, size_t count)
{
    const size_t first = _frame.Used;
    _frame.Used += count * 4;
    if (_frame.Used > _frame.Vertices.size())
        _frame.Vertices.resize(std::max(_frame.Used, _frame.Vertices.size() * 2));
    const auto end = uint32_t(_frame.Used / 4);
    if (!_frame.Calls.empty() && _frame.Calls.back().State == state) {
        _frame.Calls.back().EndQuad = end;
    } else {
        _frame.Calls.push_back({ state, uint32_t(first / 4), end, 0, 0 });
    }
    return &_frame.Vertices[first];
}

bool Canvas::End()
{
    const auto stamp = [](const Texture* texture) { return texture ? texture->_stamp : 0; };
    for (Call& call : _frame.Calls) {
        call.PictureStamp = stamp(call.State.Picture);
        call.PhotoStamp = stamp(call.State.Photo);
    }
    return _frame.Width != _last.Width || _frame.Height != _last.Height || _frame.Used != _last.Used
        || _frame.Calls != _last.Calls
        || std::memcmp(_frame.Vertices.data(), _last.Vertices.data(), _frame.Used * sizeof(Vertex)) != 0;
}

void Canvas::SetUp()
{
    const std::lock_guard lock(s_forgottenLock);
    if (!std::exchange(_ready, true)) {
        s_forgotten.clear(); // of a context that is gone
        for (size_t i = 0; i < std::size(_programs); ++i) {
            const GLuint id = Link(kFragmentShaders[i]);
            _programs[i] = { id, glGetUniformLocation(id, "screen"), glGetUniformLocation(id, "values") };
        }
        std::vector<uint16_t> indices;
        for (size_t quad = 0; quad < kQuadsPerCall; ++quad) {
            for (const int corner : { 0, 1, 2, 0, 2, 3 })
                indices.push_back(uint16_t(quad * 4 + size_t(corner)));
        }
        glGenBuffers(1, &_vertexBuffer);
        glGenBuffers(1, &_indexBuffer);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indexBuffer);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * 2), indices.data(), GL_STATIC_DRAW);
        const uint32_t white = 0xFFFFFFFF;
        _white = MakeTexture(1, 1, &white);
    }
    glDeleteTextures(GLsizei(s_forgotten.size()), s_forgotten.data());
    s_forgotten.clear();
}

void Canvas::Upload(const Texture& texture)
{
    const int first = texture._changedFrom, end = texture._changedEnd, width = texture._width;
    if (first >= end || texture._pixels.empty())
        return;
    texture._changedFrom = texture._changedEnd = 0;
    std::vector<Pixel> rows(
        texture._pixels.begin() + ptrdiff_t(first) * width, texture._pixels.begin() + ptrdiff_t(end) * width);
    for (Pixel& p : rows) {
        const auto multiply = [&](uint8_t part) { return uint8_t((part * p.A + 127) / 255); };
        p = { multiply(p.R), multiply(p.G), multiply(p.B), p.A };
    }
    if (texture._handle == 0 || (first == 0 && end == texture._height)) {
        glDeleteTextures(1, &texture._handle);
        texture._handle = MakeTexture(width, texture._height, rows.data());
    } else {
        glBindTexture(GL_TEXTURE_2D, texture._handle);
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, first, width, end - first, GL_RGBA, GL_UNSIGNED_BYTE, rows.data());
    }
    if (texture._mipmaps && CanHaveMipmaps(width, texture._height)) {
        glGenerateMipmap(GL_TEXTURE_2D);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
    }
    if (!texture._keepsPixels)
        const_cast<Texture&>(texture).FreePixels();
}

void Canvas::Bind(int unit, const Texture* texture)
{
    glActiveTexture(GL_TEXTURE0 + GLenum(unit));
    if (texture)
        Upload(*texture);
    glBindTexture(GL_TEXTURE_2D, texture && texture->_handle ? texture->_handle : _white);
}

void Canvas::DrawQuads()
{
    glViewport(0, 0, _frame.Width, _frame.Height);
    glDisable(GL_SCISSOR_TEST);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    glEnable(GL_SCISSOR_TEST);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);

    glBindBuffer(GL_ARRAY_BUFFER, _vertexBuffer);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indexBuffer);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(_frame.Used * sizeof(Vertex)), _frame.Vertices.data(), GL_STREAM_DRAW);
    for (GLuint i = 0; i < 4; ++i)
        glEnableVertexAttribArray(i);

    for (const Call& call : _frame.Calls) {
        const PixelBox& clip = call.State.Clip;
        if (clip.IsEmpty())
            continue;
        glScissor(clip.Left, clip.Bottom, clip.Right - clip.Left, clip.Top - clip.Bottom);
        const Program& program = _programs[size_t(call.State.Kind)];
        const Vector4& v = call.State.Values;
        glUseProgram(program.Id);
        glUniform2f(program.Screen, float(_frame.Width), float(_frame.Height));
        glUniform4f(program.Values, v.X, v.Y, v.Z, v.W);
        Bind(1, call.State.Photo);
        Bind(0, call.State.Picture);
        for (size_t quad = call.FirstQuad; quad < call.EndQuad; quad += kQuadsPerCall) {
            const auto attribute = [&](GLuint index, GLint size, GLenum type, GLboolean normalized, size_t offset) {
                glVertexAttribPointer(index, size, type, normalized, sizeof(Vertex),
                    reinterpret_cast<const void*>(quad * 4 * sizeof(Vertex) + offset));
            };
            attribute(0, 2, GL_FLOAT, GL_FALSE, offsetof(Vertex, X));
            attribute(1, 2, GL_FLOAT, GL_FALSE, offsetof(Vertex, U));
            attribute(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, offsetof(Vertex, Tint));
            attribute(3, 2, GL_UNSIGNED_SHORT, GL_TRUE, offsetof(Vertex, InX));
            const size_t count = std::min(call.EndQuad - quad, kQuadsPerCall);
            glDrawElements(GL_TRIANGLES, GLsizei(count * 6), GL_UNSIGNED_SHORT, nullptr);
        }
    }
}

void Canvas::Draw()
{
    SetUp();
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    DrawQuads();
}

std::vector<uint8_t> Canvas::Capture()
{
    SetUp();
    const int width = _frame.Width, height = _frame.Height;
    if (_targetWidth != width || _targetHeight != height) {
        glDeleteTextures(1, &_targetTexture);
        _targetTexture = MakeTexture(width, height, nullptr);
        if (_target == 0)
            glGenFramebuffers(1, &_target);
        glBindFramebuffer(GL_FRAMEBUFFER, _target);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, _targetTexture, 0);
        _targetWidth = width;
        _targetHeight = height;
    }
    glBindFramebuffer(GL_FRAMEBUFFER, _target);
    DrawQuads();
    std::vector<uint8_t> pixels(size_t(width) * size_t(height) * 4);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    glBindFramebuffer(GL_FRAMEBUFFER, 0);

    std::vector<uint8_t> rows(size_t(width) * size_t(height) * 3);
    uint8_t* out = rows.data();
    for (int y = height - 1; y >= 0; --y) {
        const uint8_t* in = &pixels[size_t(y) * size_t(width) * 4];
        for (int x = 0; x < width; ++x, in += 4, out += 3)
            std::copy(in, in + 3, out);
    }
    return rows;
}
