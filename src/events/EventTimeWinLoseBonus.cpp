/*
 * Keeps the bonus widget in step with the server while the event runs. The state is asked for at
 * the start, after a login, on return from a pause and on entering the main menu; the answer goes
 * straight to the widget, and no copy is kept here.
 */
#include "events/EventTimeWinLoseBonus.h"

#include "base/scene/ApplicationManager.h"
#include "client/GameClient.h"
#include "client/login/GameLogin.h"
#include "events/EventTimeWinLoseBonusUI.h"
#include "ui/UIManager.h"

static EventTimeWinLoseBonusUI& Widget() { return *UIManager::Instance()->eventTimeWinLoseBonusUI.Get(); }

void EventTimeWinLoseBonus::OnTurnOn(EventCode)
{
    whileOn.Add(SceneManager::Instance()->onBeginScene, this, &EventTimeWinLoseBonus::OnBeginScene);
    whileOn.Add(ApplicationManager::Instance()->onPause, this, &EventTimeWinLoseBonus::OnPause);
    whileOn.Add(GameClient::Instance()->gameLogin()->onLogin, this, &EventTimeWinLoseBonus::RequestState);
    Widget().SetActiveObj(true);
    RequestState();
}

void EventTimeWinLoseBonus::OnTurnOff(EventCode)
{
    // It shows nothing until the state is known again.
    Widget().AddChips(EventTimeWinLoseBonusRewardType::PlayTime, 0, 0);
    // With 0 seconds the countdown stands at zero and doesn't ask the server again.
    Widget().SetActiveUI(false, 0);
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
    // The other scenes listed below just move the widget; the countdown goes on there without a
    // new request.
    if (newScene == SceneType::MainMenu)
        RequestState();
    if (newScene == SceneType::MainMenu || newScene == SceneType::HoldemGame || newScene == SceneType::MiniGame)
        Widget().SetUiPosition(newScene);
}
