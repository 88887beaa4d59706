/*
 * Passes clipboard text, web addresses and questions to SDL, but only while HasDisplay finds a
 * real screen. Clipboard text and accepted addresses are recorded first, so they can be read back
 * even when SDL is skipped or fails. Such a failure is logged, not thrown. The living instance
 * registers itself in s_desktop, where Get finds it.
 */
#include "engine/device/Desktop.h"

#include <SDL.h>
#include <stdexcept>

#include "engine/basics/Log.h"
#include "engine/basics/Text.h"
#include "engine/core/App.h"
#include "engine/device/HostSetup.h"

static Desktop* s_desktop;

Desktop::Desktop(const HostSetup& setup)
    : _setup(setup)
{
    s_desktop = this;
}

Desktop::~Desktop() { s_desktop = nullptr; }

Desktop& Desktop::Get()
{
    if (!s_desktop)
        throw std::logic_error("there is no Desktop");
    return *s_desktop;
}

bool Desktop::HasDisplay() const
{
    // An isolated client doesn't even ask SDL. The driver is null as long as SDL's video part
    // isn't initialised.
    const char* const driver = _setup.IsIsolated ? nullptr : SDL_GetCurrentVideoDriver();
    return driver && std::string_view(driver) != "offscreen" && std::string_view(driver) != "dummy";
}

void Desktop::SetClipboard(const std::string& text)
{
    _clipboard = text;
    if (HasDisplay() && SDL_SetClipboardText(text.c_str()) != 0)
        EngineLog::Warn(std::string("The clipboard took nothing: ") + SDL_GetError());
}

bool Desktop::OpenInBrowser(std::string_view address)
{
    const std::string page(Trim(address));
    const std::string start = ToLower(page.substr(0, 8));
    if (!start.starts_with("http://") && !start.starts_with("https://"))
        return false;
    _openedPages.push_back(page);
    if (HasDisplay() && SDL_OpenURL(page.c_str()) != 0)
        EngineLog::Warn(std::string("There is no browser: ") + SDL_GetError());
    return true;
}

std::optional<size_t> Desktop::Ask(
    const std::string& title, const std::string& message, const std::vector<std::string>& buttons)
{
    if (!HasDisplay())
        return std::nullopt;
    std::vector<SDL_MessageBoxButtonData> shown;
    // A button's id is its index, which Ask returns: the second caption gives 1.
    for (const std::string& caption : buttons)
        shown.push_back({ 0, int(shown.size()), caption.c_str() });
    // The id -1 makes this button count as no choice, like closing the window.
    if (shown.empty())
        shown.push_back({ 0, -1, "OK" });
    shown.front().flags = SDL_MESSAGEBOX_BUTTON_RETURNKEY_DEFAULT;
    // A single button keeps the Return key, which this assignment would overwrite.
    if (shown.size() > 1)
        shown.back().flags = SDL_MESSAGEBOX_BUTTON_ESCAPEKEY_DEFAULT;
    const SDL_MessageBoxData box { SDL_MESSAGEBOX_INFORMATION | SDL_MESSAGEBOX_BUTTONS_LEFT_TO_RIGHT, nullptr,
        title.c_str(), message.c_str(), int(shown.size()), shown.data(), nullptr };
    int chosen = -1;
    const App::Standstill still;
    if (SDL_ShowMessageBox(&box, &chosen) != 0)
        EngineLog::Warn(std::string("A message box could not open: ") + SDL_GetError());
    return chosen < 0 ? std::nullopt : std::optional(size_t(chosen));
}
