/*
 * Sets up and takes down what surrounds the tables as the scene changes. Loading raises the
 * overlay, shows the room and fires onTableSpace; begin and end switch onPlayable and close
 * pop-ups; unloading clears the table layer. OnCompleteChange lowers the overlay that OnLoad
 * raised, so both must use the same key.
 */
#include "table/model/HoldemGameScene.h"

#include "base/text/Util.h"
#include "data/Option.h"
#include "engine/basics/Numbers.h"
#include "engine/sound/SoundManager.h"
#include "table/model/HoldemGameManager.h"
#include "ui/popup/PopupType.h"
#include "ui/screen/SceneLoadingUI.h"

// The menu's music goes on softly at the tables.
static constexpr float kMusicAtTables = 0.1f;
static constexpr float kMusicFadeSec = 1;

static SceneLoadingUI& Overlay() { return *UIManager::Instance()->sceneLoadingUI(); }

static void ClosePopups() { UIManager::Instance()->CloseAllPopupsExceptFor(PopupType::TournamentResult, true, false); }

void HoldemGameScene::OpenPlace(bool isOpen)
{
    // It stays while the tables slide past.
    if (SceneObject* const room = App::Get().FindObject("/holdemgame/game/gameSpaceCamera/room"))
        room->SetActive(isOpen);
    HoldemGameManager::Instance()->onTableSpace(isOpen);
    SceneObject* const tables = App::Get().FindObject("/holdemgame/game/holdemTable");
    // Comes after onTableSpace(false), so its listeners run before the views are destroyed.
    if (tables && !isOpen)
        Util::DestroyAllChildren(*tables);
}

Routine HoldemGameScene::OnLoad(SceneType, SceneType)
{
    co_await Overlay().BeginLoad("sceneload_game");
    co_await EndOfFrame();
    OpenPlace(true);
    co_await EndOfFrame();
    // A missing or unreadable setting counts as 0, that is silence. A setting of 0.5 gives a
    // volume of 0.05.
    const float music = ParseNumber<float>(Option::GetValue("music").value_or("")).value_or(0);
    SoundManager::Get().SetMusicVolume(kMusicAtTables * std::clamp(music, 0.0f, 1.0f), kMusicFadeSec);
}

Routine HoldemGameScene::OnBegin(SceneType, SceneType)
{
    HoldemGameManager::Instance()->onPlayable(true);
    ClosePopups();
    co_return;
}

Routine HoldemGameScene::OnEnd(SceneType, SceneType)
{
    HoldemGameManager::Instance()->onPlayable(false);
    ClosePopups();
    co_return;
}

Routine HoldemGameScene::OnUnload(SceneType, SceneType)
{
    OpenPlace(false);
    SoundManager::Get().StopEffects();
    co_return;
}

Routine HoldemGameScene::OnCompleteChange(SceneType, SceneType)
{
    co_await EndOfFrame();
    co_await Overlay().EndLoad("sceneload_game");
    // Ends a second load that OnLoad did not begin.
    co_await Overlay().EndLoad(SceneLoadingUI::kTableJoin);
}
