/*
 * Asks for the main menu as soon as it loads, logs in again, closes the pop-ups and then waits
 * behind the loading screen for the menu.
 */
#include "app/ReloadScene.h"

#include "base/scene/SceneManager.h"
#include "client/GameClient.h"
#include "lobby/MainMenuScene.h"
#include "ui/UIManager.h"
#include "ui/screen/SceneLoadingUI.h"

Routine ReloadScene::OnLoad(SceneType, SceneType)
{
    SceneManager::Instance()->ChangeScene(SceneType::MainMenu);
    GameClient::Instance()->Login();
    UIManager::Instance()->CloseAllPopups(true, false);
    co_await UIManager::Instance()->sceneLoadingUI()->BeginLoad(MainMenuScene::kLoadId); // until the new menu stands
}
