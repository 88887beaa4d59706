#pragma once
#include "engine/view/Gesture.h"

// A finger that is drawn over the screen. It starts once it has gone some way, and then tells where it was put down.
class PanGesture final : public Gesture {
public:
    PanGesture()
        : Gesture(2)
    {
    }
    static void Describe(ComponentInfo& info);
    Event<> Started, Moved, Completed;

private:
    void Follow(Phase phase) override;
    void Reset() override { _pans = false; }

    Vector2 _start;
    float _distance = 12; // at least this far
    bool _pans = false;
};
