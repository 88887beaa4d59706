#pragma once
#include <string>

#include "base/scene/IScene.h"
#include "engine/core/Subscriptions.h"

class Label;
class ProgressBar;
class Sprite;
class UserPhotoLoader;

// The main menu: shows the player and his mail, and what is new.
class MainMenuScene : public IScene {
public:
    static constexpr char kLoadId[] = "sceneload_menu"; // the loading screen covers it until it stands

    Routine OnLoad(SceneType sceneType, SceneType prevSceneType) override;
    Routine OnUnload(SceneType sceneType, SceneType nextSceneType) override;
    Routine OnBegin(SceneType sceneType, SceneType prevSceneType) override;
    Routine OnEnd(SceneType sceneType, SceneType nextSceneType) override;
    Routine OnCompleteChange(SceneType sceneType, SceneType prevSceneType) override;
    Routine OnRefresh() override;

    void OnUpdateUserData();
    void onUpdateMailBoxInfo();
    void SetLevel(int level, uint64_t exp);
    // Announces it when the store has a newer app than this one.
    void CheckNewestVersion();

private:
    void OnFrame() override;
    Routine Build();
    Routine Rebuild();
    void Clear();
    void BindWidgets();
    void AskForChipsWhenAlmostLost();
    void OnNewestVersion(const std::string& newest);

    bool _isTablet = false; // that the menu was built for
    RoutineHandle _rebuild; // one at a time: each takes the place of the menu that it finds
    Ref<Label> _userName, _bankroll, _exp, _level, _mailCount;
    Ref<UserPhotoLoader> _photoLoader;
    Ref<ProgressBar> _expBar;
    Ref<Sprite> _barMask; // covers what is missing
    int _barMashInitWidth = 0;
    float _expRatioForAnim = 0; // that the bar moves to
    bool _isUpdateExpBarForAnim = false;
    Ref<SceneObject> _mailCountObj, _FacebookLoginButton, _facebookInvitedButton;
    Subscriptions _subscriptions; // while the menu is there
};
