#pragma once

// A clock that follows real time, with a scale and a pause of its own. A long frame moves it on by a third of a second
// at most.
class GlobalTimer {
public:
    enum class TimerType { Object, World, RealTime, Max };

    float GetElapsedTime() const { return float(_elapsedTime); } // seconds
    float GetDeltaTime() const { return _deltaTime; } // the last step
    float timeScale = 1;

    bool IsPause() const { return _isPaused; }
    void SetPause(bool isPause);

    // One step; GlobalTimerManager takes it each frame.
    void Proc();

private:
    static constexpr float kMaxDeltaTime = 0.333f;

    double _elapsedTimeInRealTime = 0; // at the last step
    double _elapsedTime = 0;
    float _deltaTime = 0;
    bool _isPaused = false, _isInited = false;
};
