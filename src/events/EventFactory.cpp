/*
 * Picks the class for an event code and makes a new object at each call; keeping just one per code
 * is up to EventManager, which calls it.
 */
#include "events/EventFactory.h"

#include "events/DailyBonusEvent.h"
#include "events/DoOverAgainEvent.h"
#include "events/EventFirstPurchaseBonus.h"
#include "events/EventTimeWinLoseBonus.h"
#include "events/EventValentinesDay.h"

std::unique_ptr<IEvent> EventFactory::Create(EventCode code)
{
    switch (code) {
    case EventCode::DailyLogin:
        return std::make_unique<DailyBonusEvent>();
    case EventCode::DoOverAgain:
        return std::make_unique<DoOverAgainEvent>();
    case EventCode::TimeWinLoseBonus:
        return std::make_unique<EventTimeWinLoseBonus>();
    case EventCode::ValentinesDay:
        return std::make_unique<EventValentinesDay>();
    case EventCode::FirstPurchaseBonus:
        return std::make_unique<EventFirstPurchaseBonus>();
    default:
        // EventManager stores this null and still counts the event as on, only without an object
        // to call.
        return nullptr;
    }
}
