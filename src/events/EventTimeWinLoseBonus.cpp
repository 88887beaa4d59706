#include "events/EventTimeWinLoseBonus.h"

#include "base/scene/ApplicationManager.h"
#include "client/GameClient.h"
#include "client/GameLogin.h"
#include "events/EventTimeWinLoseBonusUI.h"
#include "ui/UIManager.h"

static EventTimeWinLoseBonusUI& Widget() { return *UIManager::Instance()->eventTimeWinLoseBonusUI.Get(); }

void EventTimeWinLoseBonus::OnTurnOn(EventCode)
{
    SceneManager::Instance()->onBeginScene.Add(this, &EventTimeWinLoseBonus::OnBeginScene);
    ApplicationManager::Instance()->onPause.Add(this, &EventTimeWinLoseBonus::OnPause);
    GameClient::Instance()->gameLogin()->onLogin.Add(this, &EventTimeWinLoseBonus::RequestState);
    Widget().SetActiveObj(true);
    RequestState();
}

void EventTimeWinLoseBonus::OnTurnOff(EventCode)
{
    if (SceneManager* const scenes = SceneManager::Instance())
        scenes->onBeginScene.Remove(this, &EventTimeWinLoseBonus::OnBeginScene);
    if (ApplicationManager* const app = ApplicationManager::Instance())
        app->onPause.Remove(this, &EventTimeWinLoseBonus::OnPause);
    if (GameClient* const client = GameClient::Instance())
        client->gameLogin()->onLogin.Remove(this, &EventTimeWinLoseBonus::RequestState);
    Widget().SetActiveObj(false);
}

void EventTimeWinLoseBonus::RequestState()
{
    GameClient::Instance()->SendPacket(Request::EventTimeWinLoseBonusInfo {});
}

void EventTimeWinLoseBonus::EventTimeWinLoseBonusInfo(const Response::EventTimeWinLoseBonusInfo& message)
{
    Widget().SetActiveUI(message.IsValidGetRewardChip, message.IntervalSecond, message.TotalRewardChip);
}

void EventTimeWinLoseBonus::OnPause(bool isPause)
{
    if (!isPause)
        RequestState();
}

void EventTimeWinLoseBonus::OnBeginScene(SceneType newScene, SceneType)
{
    if (newScene == SceneType::MainMenu)
        RequestState();
    if (newScene == SceneType::MainMenu || newScene == SceneType::HoldemGame || newScene == SceneType::MiniGame)
        Widget().SetUiPosition(newScene);
}
