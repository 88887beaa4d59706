#pragma once
#include <cstdint>

// The clocks of the running app, in seconds. All but RealTime are constant within a frame.
class Clock {
public:
    // Since the start of the app; runs on through pauses and sleep, and may be read live. Any thread.
    static double RealTime();
    // Times the time scale, which may be 0.
    static double GameTime() { return s_now.Game; }
    static float GameDelta() { return s_now.GameDelta; }
    // Real time as of this frame; its delta is the whole span since the last frame.
    static double UnscaledTime() { return s_now.Unscaled; }
    static float UnscaledDelta() { return s_now.UnscaledDelta; }
    // GameDelta, averaged over the last frames.
    static float SmoothDelta() { return s_now.SmoothDelta; }
    // Time in constant steps; only to be read.
    static double FixedTime() { return s_now.Fixed; }
    static float FixedDelta() { return 0.02f; }

    static void SetTimeScale(float scale) { s_timeScale = scale; }

private:
    friend class App;
    struct Now {
        double Game = 0, Unscaled = 0, Fixed = 0;
        float GameDelta = 0, UnscaledDelta = 0, SmoothDelta = 0;
    };

    static void Reset();
    // The clocks of a frame that begins at this real time.
    static void Begin(double realTime);
    // Real time follows steps from now on, as tests want it, and not the machine.
    static void SetManual(double realTime);
    // Real time stands still from Hold to GoOn, for every thread.
    static void Hold();
    static void GoOn();

    static Now s_now;
    static float s_timeScale;
};
