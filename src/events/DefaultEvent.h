#pragma once
#include <functional>

#include "events/IEvent.h"

// An event that needs no class of its own: it calls whoever made it. Either function may be none.
class DefaultEvent : public IEvent {
public:
    using Callback = std::function<void(EventCode code)>;

    DefaultEvent(Callback onTurnOn, Callback onTurnOff)
        : _onTurnOn(std::move(onTurnOn))
        , _onTurnOff(std::move(onTurnOff))
    {
    }
    void OnTurnOn(EventCode code) override { Call(_onTurnOn, code); }
    void OnTurnOff(EventCode code) override { Call(_onTurnOff, code); }

private:
    static void Call(const Callback& callback, EventCode code)
    {
        if (callback)
            callback(code);
    }

    const Callback _onTurnOn, _onTurnOff;
};
