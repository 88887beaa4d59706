/*
 * Ties eight scene types to the classes that stand for them, so that other code can change scenes
 * by type alone. Both Stage::Play and the samples call this before they load their first scene,
 * and a new scene type needs its line here.
 */
#include "app/Scenes.h"

#include "app/InitScene.h"
#include "app/LoadBaseResourcesScene.h"
#include "app/PatchScene.h"
#include "app/ReloadScene.h"
#include "base/scene/SceneFactory.h"
#include "lobby/LobbyScene.h"
#include "lobby/MainMenuScene.h"
#include "minigames/MiniGameScene.h"
#include "table/model/HoldemGameScene.h"

void RegisterScenes()
{
    SceneFactory::Register<InitScene>(SceneType::Init);
    SceneFactory::Register<PatchScene>(SceneType::Patch);
    SceneFactory::Register<LoadBaseResourcesScene>(SceneType::LoadBaseResources);
    SceneFactory::Register<MainMenuScene>(SceneType::MainMenu);
    SceneFactory::Register<LobbyScene>(SceneType::Lobby);
    SceneFactory::Register<HoldemGameScene>(SceneType::HoldemGame);
    SceneFactory::Register<ReloadScene>(SceneType::Reload);
    SceneFactory::Register<MiniGameScene>(SceneType::MiniGame);
}
