/*
 * Loads the lobby's scene behind the in-game loading screen, and destroys its root object when the
 * scene is left or refreshed.
 */
#include "lobby/LobbyScene.h"

#include "engine/core/App.h"
#include "ui/UIManager.h"
#include "ui/screen/IngameLoadingUI.h"

static void DestroyLobby()
{
    // A refresh may have removed it already, so finding none on unload is no error.
    if (SceneObject* const lobby = App::Get().FindObject("/lobby"))
        lobby->Destroy();
}

Routine LobbyScene::OnLoad(SceneType, SceneType)
{
    UIManager* const ui = UIManager::Instance();
    ui->CloseAllPopups(true, false);
    ui->ingameLoadingUI()->RequestIngameLoading(&Object());
    App::Get().LoadScene("lobby");
    co_await NextFrame();
    ui->ingameLoadingUI()->FinishIngameLoading(&Object());
}

Routine LobbyScene::OnUnload(SceneType, SceneType)
{
    DestroyLobby();
    co_return;
}

Routine LobbyScene::OnRefresh()
{
    DestroyLobby();
    co_return;
}
