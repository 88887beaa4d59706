/*
 * Gives other threads a GL context that shares objects with the painting one. Construct it on the
 * thread where that context is current; otherwise there is nothing to share with and Do returns
 * false. The state is static, and one lock guards creation, work and destruction.
 */
#include "engine/view/SideContext.h"

#include <EGL/egl.h>
#include <GLES2/gl2.h>
#include <mutex>

static std::mutex s_lock; // one thread at a time
static EGLDisplay s_display = EGL_NO_DISPLAY;
static EGLContext s_context = EGL_NO_CONTEXT;

SideContext::SideContext()
{
    const std::lock_guard lock(s_lock);
    const EGLContext painters = eglGetCurrentContext();
    if (painters == EGL_NO_CONTEXT)
        return;
    s_display = eglGetCurrentDisplay();
    EGLint id = 0, count = 0;
    EGLConfig config = nullptr;
    eglQueryContext(s_display, painters, EGL_CONFIG_ID, &id);
    // Asks for the painters' own configuration by its id, so that the two contexts match for
    // sharing.
    const EGLint same[] = { EGL_CONFIG_ID, id, EGL_NONE }, version[] = { EGL_CONTEXT_CLIENT_VERSION, 2, EGL_NONE };
    if (eglChooseConfig(s_display, same, &config, 1, &count) && count == 1)
        s_context = eglCreateContext(s_display, config, painters, version);
}

SideContext::~SideContext()
{
    const std::lock_guard lock(s_lock);
    if (s_context != EGL_NO_CONTEXT)
        eglDestroyContext(s_display, s_context);
    s_context = EGL_NO_CONTEXT;
}

bool SideContext::Do(const std::function<void()>& work)
{
    const std::lock_guard lock(s_lock);
    if (s_context == EGL_NO_CONTEXT || !eglMakeCurrent(s_display, EGL_NO_SURFACE, EGL_NO_SURFACE, s_context))
        return false;
    // The lock is held here and isn't recursive, so work must not call Do.
    work();
    glFinish(); // others see only what is done
    // A context can be current on one thread at a time; letting go allows the next caller to bind
    // it from another.
    eglMakeCurrent(s_display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
    return true;
}
