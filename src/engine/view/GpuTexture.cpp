/*
 * Uploads pictures into OpenGL ES textures and hands them out as bare numbers. Handles that are
 * done with gather in a list under a lock, since they may come from any thread, and CleanUp
 * deletes them together while the context is current. Reset empties the list without deleting:
 * after a new context the old numbers could name new textures.
 */
#include "engine/view/GpuTexture.h"

#include <GLES2/gl2.h>
#include <cstring>
#include <mutex>

static std::mutex s_forgottenLock;
static std::vector<GLuint> s_forgotten;

// The filter comes first: drivers go by it when they make room for smaller copies.
static GLuint Begin(GLint smaller, GLint larger)
{
    GLuint handle = 0;
    glGenTextures(1, &handle);
    glBindTexture(GL_TEXTURE_2D, handle);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, smaller);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, larger);
    return handle;
}

static void Fill(GLint level, int width, int height, const void* pixels)
{
    glTexImage2D(GL_TEXTURE_2D, level, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
}

uint32_t GpuTexture::Make(int width, int height, const void* pixels, bool isSharp)
{
    const GLint filter = isSharp ? GL_NEAREST : GL_LINEAR;
    const GLuint handle = Begin(filter, filter);
    Fill(0, width, height, pixels);
    return handle;
}

// Smaller copies need sides of a power of two, or a GPU that can do more than it must.
static bool CanHaveSmaller(const PixelRows& rows)
{
    static const bool anySize = [] {
        const auto* extensions = reinterpret_cast<const char*>(glGetString(GL_EXTENSIONS));
        return extensions && std::strstr(extensions, "GL_OES_texture_npot");
    }();
    // A power of two has a single bit set: 64 & 63 is 0, while 100 & 99 is 96, so a side of 100
    // fails.
    return anySize || ((rows.Width & (rows.Width - 1)) == 0 && (rows.Height & (rows.Height - 1)) == 0);
}

uint32_t GpuTexture::Make(const std::vector<PixelRows>& levels)
{
    // The list must hold at least the full picture, as its first entry is read unasked.
    const size_t count = CanHaveSmaller(levels[0]) ? levels.size() : 1;
    // With a mipmap filter but a single level the texture would be incomplete and drawn black.
    const GLuint handle = Begin(count > 1 ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR, GL_LINEAR);
    for (size_t i = 0; i < count; ++i)
        Fill(GLint(i), levels[i].Width, levels[i].Height, levels[i].Pixels.data());
    return handle;
}

void GpuTexture::Forget(uint32_t handle)
{
    if (handle == 0)
        return;
    const std::lock_guard lock(s_forgottenLock);
    s_forgotten.push_back(handle);
}

void GpuTexture::CleanUp()
{
    const std::lock_guard lock(s_forgottenLock);
    glDeleteTextures(GLsizei(s_forgotten.size()), s_forgotten.data());
    s_forgotten.clear();
}

void GpuTexture::Reset()
{
    const std::lock_guard lock(s_forgottenLock);
    s_forgotten.clear();
}
