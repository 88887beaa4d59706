#include "app/ReloadScene.h"

#include "base/scene/SceneManager.h"
#include "client/GameClient.h"
#include "ui/UIManager.h"

Routine ReloadScene::OnLoad(SceneType, SceneType)
{
    SceneManager::Instance()->ChangeScene(SceneType::MainMenu);
    GameClient::Instance()->Login();
    UIManager::Instance()->CloseAllPopups(true, false);
    co_return;
}
