#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Callbacks.h"

class Canvas;
class Painter;
class SideContext;
class View;
struct SDL_Window;
union SDL_Event;

// The app's window with its frame loop. Without a display everything runs all the same, and pictures can be taken.
class AppWindow {
public:
    // Pixels; on phones the screen's own size counts. Throws when no picture can be drawn at all.
    AppWindow(View& view, const std::string& title, int width, int height);
    ~AppWindow();
    AppWindow(const AppWindow&) = delete;
    // The running app's; none where nothing is drawn.
    static AppWindow* Find() { return s_window; }

    bool HasDisplay() const { return _hasDisplay; }
    // Every frame is drawn from now on, though nobody looks: for measurements.
    void BeginDrawing();
    // Everything that comes from the window system, for whoever wants it.
    Event<const SDL_Event&> OnEvent;

    // Frames until the app has quit.
    void Run();
    // What waits is handed on; the app learns of pause, focus, size and the wish to quit.
    void PollEvents();
    // Draws the frame if its picture is a new one.
    void Draw();

    // The whole screen as it is now: red, green, blue, rows from the top down.
    std::vector<uint8_t> Capture();
    // The same as a PNG file.
    std::string CapturePng();

private:
    void Handle(const SDL_Event& event);
    void TakeSize();

    static AppWindow* s_window;

    View& _view;
    const std::unique_ptr<Canvas> _canvas;
    std::unique_ptr<Painter> _painter;
    std::unique_ptr<SideContext> _sideContext;
    SDL_Window* _window = nullptr;
    void* _context = nullptr;
    bool _hasDisplay = true;
    bool _drawsFrames = false;
    bool _isStale = true; // the window shows an older picture
    bool _isLost = true; // it may show none
};
