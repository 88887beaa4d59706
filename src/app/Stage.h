#pragma once
#include <string>

#include "engine/ads/ScriptedAdSdk.h"
#include "engine/core/App.h"
#include "engine/device/Desktop.h"
#include "engine/host/DesktopHost.h"
#include "engine/social/ScriptedSocialSdk.h"
#include "engine/view/AppWindow.h"
#include "engine/view/Input.h"
#include "engine/view/View.h"

// Everything that the client runs in: objects, content, host, picture, sound.
class Stage {
public:
    // Readable object files in this folder come before the packed ones; empty for none.
    Stage(const HostSetup& setup, int width, int height, const std::string& language, const std::string& contentFolder);

    // The game, from its start scene on.
    void Play();
    // Ends this run; whoever made the stage makes another one when HasToStartAgain.
    static void StartAgain();
    static bool HasToStartAgain() { return std::exchange(s_hasToStartAgain, false); }
    // A scene, any object file by itself, as "gallery" or "base/object/ui/popup/shop/popup_shop", or a sample screen,
    // as "table_turn". False when there is none.
    bool Show(const std::string& name);
    // Scenes, pop-ups and sample screens, by their names.
    std::vector<std::string> Screens() const;
    DesktopHost& Host() { return _host; }

private:
    struct Registered {
        explicit Registered(App& app);
    };

public:
    App Running;

private:
    Registered _registered;
    const bool _hasServer; // its bundles take the place of the packed ones here
    Desktop _desktop;
    DesktopHost _host;
    ScriptedSocialSdk _social;
    ScriptedAdSdk _ads;
    View _view;

public:
    Input Touches;
    AppWindow Window;

private:
    std::vector<std::string> _screens;
    static inline bool s_hasToStartAgain = false;
};
