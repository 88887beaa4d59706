/*
 * Keeps the widget in line with the state on the server. The client works out no state of its own:
 * it asks again when the event starts, after a login, on return from a pause and on entering the
 * main menu, and EventDoOverAgainGetState turns each answer into what is shown.
 */
#include "events/DoOverAgainEvent.h"

#include "base/scene/ApplicationManager.h"
#include "base/scene/SceneManager.h"
#include "client/GameClient.h"
#include "client/login/GameLogin.h"
#include "events/DoOverAgainEventUI.h"
#include "ui/UIManager.h"
#include "ui/popup/EventPopupQueue.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/EventPopupData.h"

static constexpr PopupType kChoice = PopupType::EventDoOverAgain;

static DoOverAgainEventUI& Widget() { return *UIManager::Instance()->doOverAgainEventUI.Get(); }

void DoOverAgainEvent::OnTurnOn(EventCode)
{
    whileOn.Add(SceneManager::Instance()->onBeginScene, this, &DoOverAgainEvent::OnBeginScene);
    whileOn.Add(ApplicationManager::Instance()->onPause, this, &DoOverAgainEvent::OnPause);
    whileOn.Add(GameClient::Instance()->gameLogin()->onLogin, this, &DoOverAgainEvent::OnLogin);
    RequestState();
}

void DoOverAgainEvent::OnTurnOff(EventCode)
{
    Widget().Hide();
    // The choice may still wait in the queue or be open already, so both are cleared; otherwise
    // the player could choose for an event that has ended.
    UIManager::Instance()->eventPopupQueue()->Drop(kChoice);
    UIManager::Instance()->CloseAllPopupsCommon(kChoice, true, true);
}

void DoOverAgainEvent::RequestState() { GameClient::Instance()->SendPacket(Request::DoOverAgainGetState {}); }

void DoOverAgainEvent::OnPause(bool isPause)
{
    if (!isPause)
        RequestState();
}

void DoOverAgainEvent::OnBeginScene(SceneType newScene, SceneType)
{
    // Only the main menu can offer the choice, so a fresh state is asked for there; the widget is
    // placed anew for every scene.
    if (newScene == SceneType::MainMenu)
        RequestState();
    Widget().SetUiPosition(newScene);
}

void DoOverAgainEvent::EventDoOverAgainGetState(const Response::DoOverAgainGetState& message)
{
    using State = Response::DoOverAgainGetState::States;
    UIManager* const ui = UIManager::Instance();
    switch (message.State) {
    case State::Idle:
        // The state is asked for often, so Idle can arrive many times; the choice is queued only
        // if it is neither waiting nor open. Idle then goes on to hide the widget, as no time runs
        // yet.
        if (SceneManager::Instance()->CurrScene() == SceneType::MainMenu && !ui->eventPopupQueue()->IsInQueue(kChoice)
            && !ui->IsOpenedPopupCommon(kChoice, true))
            ui->eventPopupQueue()->Reserve(DoOverAgainPopupData {});
        [[fallthrough]];
    case State::None:
        Widget().Hide();
        break;
    case State::Process:
        Widget().ShowTime(message.Type, message.LeftSec);
        break;
    case State::Claim:
        Widget().ShowReward(message.RewardChip);
        break;
    }
}
