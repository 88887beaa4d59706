#pragma once
#include <deque>

#include "engine/view/Gesture.h"

// A finger that leaves the screen while it moves fast. The previous position is where the flick began.
class FlickGesture final : public Gesture {
public:
    FlickGesture()
        : Gesture(0)
    {
    }
    static void Describe(ComponentInfo& info);
    Event<> Flicked;

private:
    void Follow(Phase phase) override;
    void Reset() override { _path.clear(); }

    struct Place {
        double Time;
        Vector2 Position;
    };
    std::deque<Place> _path;
    float _distance = 60; // at least this far ...
    float _seconds = 0.15f; // ... within the last moments
};
