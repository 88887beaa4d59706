#pragma once
#include "base/scene/SceneType.h"
#include "engine/core/Entity.h"
#include "events/IEvent.h"
#include "protocol/EventMessages.h"

// A reward for whoever comes back after one hour or two, as he chooses in the menu. The server keeps the state.
class DoOverAgainEvent : public IEvent, public Entity {
public:
    void OnTurnOn(EventCode code) override;
    void OnTurnOff(EventCode code) override;
    void EventDoOverAgainGetState(const Response::DoOverAgainGetState& message);
    static void RequestState();

private:
    void OnLogin() { RequestState(); }
    void OnPause(bool isPause);
    void OnBeginScene(SceneType newScene, SceneType prevScene);
};
