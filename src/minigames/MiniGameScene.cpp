/*
 * Destroys the mini-game's screen when its scene is closed; opening does nothing here.
 */
#include "minigames/MiniGameScene.h"

#include "engine/core/App.h"
#include "engine/core/SceneObject.h"

void MiniGameScene::OpenPlace(bool isOpen)
{
    SceneObject* const screen = App::Get().FindObject("/holdemgame/game/jacksorbetter");
    if (screen && !isOpen)
        screen->Destroy();
}
