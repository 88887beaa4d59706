#pragma once
#include <functional>
#include <vector>

#include "engine/core/Entity.h"

// The answers of a service. Each comes in a later frame than the call that asked for it, and none after the service's
// end. Needs a running App.
class LaterCalls final : public Entity {
public:
    LaterCalls();
    ~LaterCalls() override;

    // After so many seconds; those of one frame run in the order of adding.
    void Add(std::function<void()> call, double seconds = 0);

private:
    void RunDue();

    struct Waiting {
        std::function<void()> Call;
        double Time;
        uint32_t Frame; // in which it was added
    };
    std::vector<Waiting> _waiting;
};
