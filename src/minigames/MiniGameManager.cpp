/*
 * Loads the mini-game's screen in a routine, places it below the table game's object and only then
 * changes the scene. If either of the two is missing, it logs that and the scene stays as it is.
 */
#include "minigames/MiniGameManager.h"

#include "base/log/LogWriter.h"
#include "base/resource/ResourceLoader.h"
#include "base/scene/SceneManager.h"
#include "engine/core/ObjectTemplate.h"

// The screen stands where the tables' camera looks.
Routine MiniGameManager::_OpenMinigame(MinigameType)
{
    const auto screen = co_await ResourceLoader::Instance()->Await<ObjectTemplate>(
        "base/object/minigame/jacksorbetter", "jacksorbetter");
    // Looked up after the wait, since the object may have come or gone while the screen was
    // loading.
    SceneObject* const game = App::Get().FindObject("/holdemgame/game");
    if (!screen || !game) {
        LogWriter::WriteErrorAll("[Game] the mini-game's screen is missing");
        co_return;
    }
    SceneObject& object = screen->Instantiate(game);
    object.SetLocalPosition(game->FindPart("gameSpaceCamera")->LocalPosition());
    SceneManager::Instance()->ChangeScene(SceneType::MiniGame);
}
