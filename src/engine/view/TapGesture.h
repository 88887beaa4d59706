#pragma once
#include "engine/view/Gesture.h"

// A finger that comes and goes in one place.
class TapGesture final : public Gesture {
public:
    TapGesture()
        : Gesture(1)
    {
    }
    static void Describe(ComponentInfo& info);
    Event<> Tapped;

private:
    void Follow(Phase phase) override;

    Vector2 _start;
    double _startTime = 0;
    float _distance = 12; // at most this far
    float _seconds = 0.5f; // at most this long
};
