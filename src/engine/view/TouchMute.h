#pragma once
#include "engine/core/Component.h"

// While it is enabled, what lies below its object still covers what is behind, but is told of no touch that begins.
class TouchMute : public Component {
public:
    static void Describe(ComponentInfo&) { }

    // Of the object or any above it.
    static bool IsOn(const SceneObject& object);
    // When it last was, by Clock::RealTime; 0: never.
    static double LastOn(const SceneObject& object);
    // For what comes, or means something else than before, where a finger may be about to tap: until the player could
    // see it for a moment. Longer for what takes so many seconds to slide in.
    static void Briefly(SceneObject& object, double slide = 0);

    // For good, also when it was on briefly.
    void SetEnabled(bool enabled) override;

private:
    void OnFrame() override;

    bool _isBrief = false;
    uint32_t _frame = 0; // in which it began: what changes is seen after it
    double _seenSince = 0; // 0: not yet seen
    double _span = 0; // seconds from then on
    double _endedAt = 0;
};
