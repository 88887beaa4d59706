#pragma once
#include <functional>
#include <string>

#include "app/Stage.h"
#include "engine/device/HostSetup.h"
#include "engine/view/ScriptedFinger.h"
#include "standin/game/StandIn.h"
#include "standin/web/WebServer.h"
#include "ui/popup/PopupType.h"

class IPopup;

// The whole client, as a player starts it, with servers of its own, for tests and measurements. It needs the packed
// content. A folder keeps what both know for the next start.
class Client {
public:
    explicit Client(const std::string& folder, int width = 1280, int height = 720, bool hasTables = false);

    // What a tap on the menu's banner does.
    void Advertise(const std::string& action);
    void TapBanner();

    // With nothing before it. The tutorial of a new player is skipped unless it is to stay.
    enum class Tutorial { Skipped, Stays };
    bool WaitForMenu(Tutorial tutorial = Tutorial::Skipped);
    // What comes by itself in the menu: the chips of the day, invitations…
    void CloseNotes();
    void Step(double seconds);
    std::string CapturePng() { return _stage.Window.CapturePng(); }
    bool WaitFor(const std::function<bool()>& condition) { return _stage.Running.StepUntil(condition, 120); }

    // A part of the menu, by its path.
    void Tap(const std::string& path);
    void Tap(const SceneObject& part);
    static bool CanTouch(const std::string& path);
    static const std::string& Text(const std::string& path);
    // The first one of this type, at whichever table. These throw when there is none, as they do for missing parts.
    static IPopup& Opened(PopupType popup);
    void TapIn(PopupType popup, const std::string& path);
    // Empty when there is none.
    static std::string TextIn(PopupType popup, const std::string& path);
    static bool IsOpen(PopupType popup);
    // Whatever shows this text; none when nothing does.
    static SceneObject* FindText(const std::string& text);
    void TapText(const std::string& text);
    void TapScreen(Vector2 place); // in pixels, from the lower left
    void PressBack();
    ScriptedFinger& Finger() { return _finger; }

    // What happens to the app on a phone.
    void Pause(double seconds); // in the background, then the return
    void SetNetwork(const std::string& type) { _stage.Host().SetNetwork(type); } // "wifi", "mobile", "none"

private:
    struct Setup : HostSetup {
        Setup(const std::string& folder, const WebServer& web);
    };

    WebServer _web;
    const Setup _setup;
    Stage _stage;
    ScriptedFinger _finger;

public:
    StandIn Servers;
};
