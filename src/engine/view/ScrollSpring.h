#pragma once
#include "engine/core/Component.h"
#include "engine/core/Maths.h"

class ScrollArea;

// Draws a scroll area softly to a place and arrives there exactly.
class ScrollSpring final : public Component {
public:
    // The greater the strength, the faster; 1 takes about half a second. A new spring replaces the old one, whose
    // callback never runs.
    static ScrollSpring& Begin(ScrollArea& area, Vector3 target, float strength, Callback onFinished = {});

    bool IsRunning() const { return _running; }
    // The area's local position at the end.
    Vector3 Target() const { return _target; }
    void Stop() { _running = false; }

private:
    void OnFrame() override;

    Ref<ScrollArea> _area;
    Vector3 _target;
    float _strength = 1;
    Callback _onFinished;
    bool _running = false;
};
