#include "minigames/MiniGameScene.h"

#include "data/Option.h"
#include "engine/basics/Numbers.h"
#include "engine/view/SoundManager.h"
#include "table/model/HoldemGameManager.h"
#include "ui/UIManager.h"
#include "ui/screen/SceneLoadingUI.h"

static SceneLoadingUI& Overlay() { return *UIManager::Instance()->sceneLoadingUI(); }

static void ClosePopups() { UIManager::Instance()->CloseAllPopupsExceptFor(PopupType::TournamentResult, true, false); }

Routine MiniGameScene::OnLoad(SceneType, SceneType)
{
    co_await Overlay().BeginLoad("sceneload_game");
    const float music = ParseNumber<float>(Option::GetValue("music").value_or("")).value_or(0);
    SoundManager::Get().SetMusicVolume(0.1f * std::clamp(music, 0.0f, 1.0f), 1);
}

Routine MiniGameScene::OnBegin(SceneType, SceneType)
{
    HoldemGameManager::Instance()->onPlayable(true);
    ClosePopups();
    co_return;
}

Routine MiniGameScene::OnEnd(SceneType, SceneType)
{
    HoldemGameManager::Instance()->onPlayable(false);
    ClosePopups();
    co_return;
}

Routine MiniGameScene::OnUnload(SceneType, SceneType)
{
    SoundManager::Get().StopEffects();
    co_return;
}

Routine MiniGameScene::OnCompleteChange(SceneType, SceneType)
{
    co_await EndOfFrame();
    co_await Overlay().EndLoad("sceneload_game");
    co_await Overlay().EndLoad("play_holdem");
}
