#pragma once
#include "engine/core/Entity.h"
#include "events/IEvent.h"
#include "protocol/EventMessages.h"

// More chips with the first purchase. The shop asks whether the player still has it before him.
class EventFirstPurchaseBonus : public IEvent, public Entity {
public:
    enum class RewardState { NONE, NOT_REWARDED, REWARDED }; // NONE until the server has answered

    void OnTurnOn(EventCode code) override;
    void OnTurnOff(EventCode code) override;
    RewardState GetRewardState() const { return _isRewarded; }

private:
    void RequestState(); // at each login
    void EventFirstPurchaseBonusInfo(const Response::EventFirstPurchaseBonusInfo& message);

    RewardState _isRewarded = RewardState::NONE;
};
