#pragma once
#include "engine/core/Entity.h"
#include "events/IEvent.h"

// Chips for each day on which the player comes back. The server grants them; after a login the client asks for the day.
class DailyBonusEvent : public IEvent, public Entity {
public:
    void OnTurnOn(EventCode code) override;
    void OnTurnOff(EventCode) override { }

private:
    void OnLogin();
};
