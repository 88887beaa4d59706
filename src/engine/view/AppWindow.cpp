/*
 * Opens a window with an OpenGL ES context and runs the app in it. Run takes the events, has the
 * app do a frame and sleeps until the next is due; Draw is called through the app's OnDraw. It
 * shows a new picture only when the view has changed (_isStale) or the window needs its picture
 * again (_isLost). Without a display the offscreen driver stands in, and Draw does nothing before
 * BeginDrawing was called.
 */
#include "engine/view/AppWindow.h"

#include <SDL.h>
#include <stdexcept>
#include <thread>

#include "engine/basics/Doing.h"
#include "engine/basics/Log.h"
#include "engine/core/App.h"
#include "engine/view/Canvas.h"
#include "engine/view/GlyphTexture.h"
#include "engine/view/GpuTexture.h"
#include "engine/view/Painter.h"
#include "engine/view/ScreenInfo.h"
#include "engine/view/SideContext.h"
#include "engine/view/Texture.h"
#include "engine/view/View.h"

AppWindow* AppWindow::s_window = nullptr;

// Swapping does not wait on every system, so the loop keeps its own time.
static constexpr std::chrono::duration<double> kFrameTime(App::kFrame);

// Some versions of SDL take the "offscreen" driver only when it is asked for by name.
static bool StartVideo()
{
#ifdef __linux__
    // A driver that was named counts as well: whoever set it wants it tried.
    const bool mayHaveDisplay = SDL_getenv("DISPLAY") || SDL_getenv("WAYLAND_DISPLAY") || SDL_getenv("SDL_VIDEODRIVER");
#else
    const bool mayHaveDisplay = true;
#endif
    if (!mayHaveDisplay || SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
        // The 1 overwrites a driver named before, which has just failed.
        SDL_setenv("SDL_VIDEODRIVER", "offscreen", 1);
        if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
            throw std::runtime_error(std::string("No picture can be drawn: ") + SDL_GetError());
    }
    // By the driver in use, so "offscreen" chosen from outside also means that there is no
    // display.
    return std::string(SDL_GetCurrentVideoDriver()) != "offscreen";
}

AppWindow::AppWindow(View& view, const std::string& title, int width, int height)
    : _view(view)
    , _canvas(std::make_unique<Canvas>())
    , _painter(std::make_unique<Painter>())
{
    // Long texts in composition then come as an event of their own kind and are not cut to the
    // short event's length.
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
    // SDL keeps its signal handlers, so an interrupt from the terminal arrives as SDL_QUIT.
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "0");
    SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1"); // as everywhere else: other threads can help
    _hasDisplay = StartVideo();
    // These have to be set before the window and its context are made; later they change nothing
    // for them.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    const uint32_t flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
    _window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height, flags);
    GpuTexture::Reset();
    _context = _window ? SDL_GL_CreateContext(_window) : nullptr;
    if (!_context)
        throw std::runtime_error(std::string("No picture can be drawn: ") + SDL_GetError());
    SDL_GL_SetSwapInterval(1);
    float dots = 0;
    if (_hasDisplay && SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(_window), &dots, nullptr, nullptr) == 0)
        ScreenInfo::SetDotsPerInch(dots);
    // The offscreen driver's own surface has no use: pictures are drawn into memory, at any size.
    if (_hasDisplay) {
        TakeSize();
        BeginDrawing();
    } else
        ScreenInfo::SetSize(width, height);
    App::Get().OnDraw.Add(this, &AppWindow::Draw);
    // Last, so that no one finds a window that is half made or whose constructor threw.
    s_window = this;
}

AppWindow::~AppWindow()
{
    s_window = nullptr;
    // The app may be gone before its window, and then there is nothing left to leave.
    if (App::IsRunning())
        App::Get().OnDraw.Remove(this, &AppWindow::Draw);
    _sideContext.reset();
    _painter.reset(); // before its context
    SDL_GL_DeleteContext(_context);
    SDL_DestroyWindow(_window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void AppWindow::BeginDrawing()
{
    // Only the first call gets past here.
    if (std::exchange(_drawsFrames, true))
        return;
    _sideContext = std::make_unique<SideContext>();
    // A context can be current in one thread at a time. The painter calls this to take it or, with
    // false, to let go of it so that another thread can have it.
    _painter->Rehearse(ScreenInfo::Width(), ScreenInfo::Height(), [this](bool isUsed) {
        const bool isDone = SDL_GL_MakeCurrent(_window, isUsed ? _context : nullptr) == 0;
        if (!isDone)
            EngineLog::Error(std::string("The picture can't change its thread: ") + SDL_GetError());
        if (!isUsed)
            SDL_TLSCleanup(); // what it keeps for a thread that isn't its own
        return isDone;
    });
    GlyphTexture::Get(); // takes its memory before the first frame
}

void AppWindow::TakeSize()
{
    int width = 0, height = 0;
    // In pixels, not in the window's units: on a display with scale 2, a window of 800 x 600 gives
    // 1600 x 1200.
    SDL_GL_GetDrawableSize(_window, &width, &height);
    ScreenInfo::SetSize(width, height);
    ScreenInfo::SetFullScreen((SDL_GetWindowFlags(_window) & SDL_WINDOW_FULLSCREEN) != 0);
}

void AppWindow::Run()
{
    using Time = std::chrono::steady_clock;
    App& app = App::Get();
    for (auto next = Time::now(); !app.HasQuit();) {
        PollEvents();
        app.RunFrame();
        // Counted from the last due time, not from now, so the frame's own work doesn't add to it:
        // were a frame 16 ms and its work 5, the sleep would be 11.
        next += std::chrono::duration_cast<Time::duration>(kFrameTime);
        const auto now = Time::now();
        if (next > now)
            std::this_thread::sleep_until(next);
        else
            next = now; // what was missed is not made up for
    }
}

void AppWindow::PollEvents()
{
    // The wait ends after 100 ms even without an event, so Run still comes round to RunFrame and
    // HasQuit. An event it returns is already off the queue and has to be handled here.
    SDL_Event event;
    // A paused app does nothing until something happens.
    if (App::Get().IsPaused() && SDL_WaitEventTimeout(&event, 100))
        Handle(event);
    while (SDL_PollEvent(&event))
        Handle(event);
}

void AppWindow::Handle(const SDL_Event& event)
{
    App& app = App::Get();
    switch (event.type) {
    case SDL_QUIT:
        app.Quit();
        break;
    case SDL_APP_WILLENTERBACKGROUND:
        app.SetPaused(true);
        break;
    case SDL_APP_DIDENTERFOREGROUND:
        app.SetPaused(false);
        // The picture may be gone after the background, though nothing in the view has changed.
        _isLost = true;
        break;
    case SDL_WINDOWEVENT:
        switch (event.window.event) {
        case SDL_WINDOWEVENT_SIZE_CHANGED:
            _isLost = true;
            // Without a display the size stays the one given to the constructor.
            if (_hasDisplay)
                TakeSize();
            break;
        case SDL_WINDOWEVENT_MINIMIZED:
        case SDL_WINDOWEVENT_HIDDEN:
            app.SetPaused(true);
            break;
        // A window that comes back also needs its picture again, hence the step into the next
        // case.
        case SDL_WINDOWEVENT_SHOWN:
        case SDL_WINDOWEVENT_RESTORED:
            app.SetPaused(false);
            [[fallthrough]];
        case SDL_WINDOWEVENT_EXPOSED:
            _isLost = true;
            break;
        case SDL_WINDOWEVENT_FOCUS_GAINED:
        case SDL_WINDOWEVENT_FOCUS_LOST:
            app.SetFocus(event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED);
            break;
        }
        break;
    }
    // Every event is passed on, also those handled above, and after them, so that listeners find
    // the new size and pause state.
    OnEvent(event);
}

void AppWindow::Draw()
{
    if (!_drawsFrames)
        return;
    // Only set here, never cleared: the change has to outlast frames in which Prepare gives false,
    // even if Paint reports nothing new by then.
    if (_view.Paint(*_canvas))
        _isStale = true;
    if (!_isStale && !_isLost)
        return;
    const Doing doing("draws");
    // Returns with both flags untouched, so the next frame tries again.
    if (!_painter->Prepare(*_canvas))
        return;
    _isStale = false;
    _painter->Draw(*_canvas);
    // Tells the painter whether the window had lost its picture, and clears the flag in the same
    // step.
    _painter->Show(std::exchange(_isLost, false));
    SDL_GL_SwapWindow(_window);
}

std::vector<uint8_t> AppWindow::Capture()
{
    // The window has yet to show it.
    if (_view.Paint(*_canvas))
        _isStale = true;
    // Nothing is swapped and _isLost stays, so the next Draw still has its work to do.
    return _painter->Capture(*_canvas);
}

std::string AppWindow::CapturePng()
{
    // The captured bytes are a temporary that lives until EncodePng has returned.
    return EncodePng(ScreenInfo::Width(), ScreenInfo::Height(), Capture().data(), false);
}
