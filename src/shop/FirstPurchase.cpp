/*
 * Answers from the event manager: the bonus event must be on, be found and still be unrewarded,
 * and otherwise the answer is no.
 */
#include "shop/FirstPurchase.h"

#include "events/EventFirstPurchaseBonus.h"
#include "events/EventManager.h"

bool HasFirstPurchaseBonus()
{
    EventManager* const events = EventManager::Instance();
    const auto* const bonus = events->GetEvent<EventFirstPurchaseBonus>(EventCode::FirstPurchaseBonus);
    return events->IsEventOn(EventCode::FirstPurchaseBonus) && bonus
        && bonus->GetRewardState() == EventFirstPurchaseBonus::RewardState::NOT_REWARDED;
}
