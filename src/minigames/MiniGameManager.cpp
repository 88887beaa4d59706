#include "minigames/MiniGameManager.h"

#include "base/log/LogWriter.h"
#include "base/resource/ResourceLoader.h"
#include "base/scene/SceneManager.h"
#include "engine/core/ObjectTemplate.h"

// The screen stands where the tables' camera looks.
Routine MiniGameManager::_OpenMinigame(MinigameType)
{
    Asset<AssetObject> file;
    co_await ResourceLoader::Instance()->LoadAsync("base/object/minigame/jacksorbetter", "jacksorbetter", {},
        [&file](const Asset<AssetObject>& loaded) { file = loaded; });
    const auto screen = AssetCast<ObjectTemplate>(file);
    SceneObject* const game = App::Get().FindObject("/holdemgame/game");
    if (!screen || !game) {
        LogWriter::WriteErrorAll("[Game] the mini-game's screen is missing");
        co_return;
    }
    SceneObject& object = screen->Instantiate(game);
    object.SetLocalPosition(game->FindPart("gameSpaceCamera")->LocalPosition());
    SceneManager::Instance()->ChangeScene(SceneType::MiniGame);
}
