#pragma once
#include "events/EventPlate.h"
#include "protocol/EventMessages.h"

// The time that the player chose to stay away, and then his reward.
class DoOverAgainEventUI : public EventPlate {
public:
    using Type = Request::DoOverAgainSetType::Types;

    static void Describe(ComponentInfo& info);
    // Puts it into UIManager.
    static void Create();

    void ShowTime(Type type, uint32_t seconds);
    void ShowReward(uint64_t chips);
    void Hide();
    void GetReward();
};
