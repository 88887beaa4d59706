#pragma once
#include <memory>

#include "events/IEvent.h"

struct EventFactory {
    // None for an event that the client does nothing for.
    static std::unique_ptr<IEvent> Create(EventCode code);
};
