#pragma once
#include "engine/core/Subscriptions.h"
#include "protocol/GameTypes.h"

// What the client does while an event runs that the server has started. Turned on it joins what it needs, turned off it
// leaves all of that; the same object is turned on again later.
class IEvent {
public:
    virtual ~IEvent() = default;
    virtual void OnTurnOn(EventCode code) = 0;
    virtual void OnTurnOff(EventCode code) = 0;

    Subscriptions whileOn; // what it listens to until it is turned off
};
