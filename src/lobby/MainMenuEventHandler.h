#pragma once
#include <string>

#include "engine/core/Component.h"

class SceneObject;

// What the main menu's buttons and banners do.
class MainMenuEventHandler : public Component {
public:
    static void Describe(ComponentInfo& info);

    // Any fast table for nine, any stake and seat.
    static void QuickJoinRingGame();

    void OnPlayNow() { QuickJoinRingGame(); }
    void OnHoldemTable();
    void OnMiniGame();
    void OnTournament();
    void OnLeaderBoard();
    void OnFriend();
    void OnLoginWithFacebook();
    void OnFacebookInvite();
    void OnCashShop();
    void OnProfile();
    void OnSetting();
    // The banner's page says what follows: a command by its name, or an address for the browser.
    void OnBanner(Ref<SceneObject> bannerObj);
};
