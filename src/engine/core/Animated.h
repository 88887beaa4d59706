#pragma once
#include "engine/core/Component.h"

// A component that moves by itself: stepped once a frame, before OnFrame, while it is active and enabled.
class Animated : public Component {
protected:
    virtual void OnAnimate() = 0;
    // Before the first picture that may show it; the first OnAnimate comes only in the frame after.
    virtual void OnAppearing() { }

    void OnEnabled() override;
    void OnDisabled() override;

    // The longest time that one frame moves anything on: after a pause the motion goes on instead of being over.
    static constexpr float kLongestStep = 0.333f;
    // Seconds since the last frame, at most kLongestStep. None in the frame in which the motion began.
    static float Delta(bool ignoresTimeScale, uint32_t beginFrame = 0);

private:
    static void StepAll();
    static void ShowNew();
    int _place = -1; // in the list of what is stepped
};
