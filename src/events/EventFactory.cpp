#include "events/EventFactory.h"

#include "events/DailyBonusEvent.h"
#include "events/EventFirstPurchaseBonus.h"
#include "events/EventTimeWinLoseBonus.h"

std::unique_ptr<IEvent> EventFactory::Create(EventCode code)
{
    switch (code) {
    case EventCode::DailyLogin:
        return std::make_unique<DailyBonusEvent>();
    case EventCode::TimeWinLoseBonus:
        return std::make_unique<EventTimeWinLoseBonus>();
    case EventCode::FirstPurchaseBonus:
        return std::make_unique<EventFirstPurchaseBonus>();
    default:
        return nullptr;
    }
}
