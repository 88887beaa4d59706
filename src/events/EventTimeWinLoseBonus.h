#pragma once
#include "base/scene/SceneManager.h"
#include "engine/core/Entity.h"
#include "events/IEvent.h"
#include "protocol/EventMessages.h"

// Bonus chips for playing, winning and losing, which the player collects now and then. EventTimeWinLoseBonusUI shows
// them.
class EventTimeWinLoseBonus : public IEvent, public Entity {
public:
    void OnTurnOn(EventCode code) override;
    void OnTurnOff(EventCode code) override;
    void EventTimeWinLoseBonusInfo(const Response::EventTimeWinLoseBonusInfo& message);

private:
    void RequestState();
    void OnPause(bool isPause);
    void OnBeginScene(SceneType newScene, SceneType prevScene);
};
