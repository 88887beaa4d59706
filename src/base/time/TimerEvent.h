#pragma once
#include "engine/core/Component.h"

// Calls back after a time, once or again and again.
class TimerEvent : public Component {
public:
    static void Describe(ComponentInfo& info);

    float mTime = 0; // seconds
    bool mIsIgnoreTimeScale = true;
    bool mLoop = false;
    CallbackList onFinished;

    // Counts anew, and calls back once more.
    void ResetTime();

private:
    void OnFrame() override;

    float _tick = 0;
    bool _isEvented = false;
};
