#pragma once
#include "base/scene/IScene.h"

// Opens what the game is made of, starts everything that lives for the whole run, and logs the player in. It stays,
// behind the loading screen, until the login asks for the next scene.
class LoadBaseResourcesScene : public IScene {
public:
    Routine OnLoad(SceneType sceneType, SceneType prevSceneType) override;
    Routine OnUnload(SceneType sceneType, SceneType nextSceneType) override;

private:
    Routine Start();
    static void DeleteOldLogs();
    static void LoadLanguage();
    static void LoadADNs();
    static void LoadSounds();
};
