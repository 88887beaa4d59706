#pragma once
#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "base/shared/Singleton.h"
#include "events/IEvent.h"

// The events that run now, as the server tells.
//
//   if (EventManager::Instance()->IsEventOn(EventCode::FirstPurchaseBonus)) …
//   auto* event = EventManager::Instance()->GetEvent<DailyBonusEvent>(EventCode::DailyLogin);
class EventManager : public Singleton<EventManager> {
public:
    using Creator = std::function<std::unique_ptr<IEvent>()>;

    // --- told by the server
    void OnEventList(const std::vector<int32_t>& codes); // all that run
    void OnStartEvent(EventCode code) { TurnOnEvent(code); }
    void OnEndEvent(EventCode code) { TurnOffEvent(code); }

    // For another player: what each event has shown to the one before goes.
    void Restart();

    void TurnOnEvent(EventCode code);
    void TurnOffEvent(EventCode code);
    bool IsEventOn(EventCode code) const;
    // None for an event that never ran, or that the client does nothing for.
    IEvent* GetEvent(EventCode code) const;
    template <class T> T* GetEvent(EventCode code) const { return dynamic_cast<T*>(GetEvent(code)); }

    // Makes the object in place of EventFactory; the first one counts.
    void RegisterCustomListenerCreator(EventCode code, Creator creator);

private:
    std::vector<EventCode> _eventOnList; // in the order of their starts
    std::map<EventCode, std::unique_ptr<IEvent>> _eventsRegistered; // all that ever ran
    std::map<EventCode, Creator> _customCreator;
};
