#pragma once
#include <functional>

#include "engine/core/Clock.h"
#include "engine/core/Component.h"

enum class TimeFuncType { RealTime, EngineTime, EngineTimeUnscaled, EngineFixedTime };

// A stop watch on an object, made by TimerOldFactory. It moves once a frame: right after its start it reads 0.
class TimerOld : public Component {
public:
    static constexpr int Infinity = -1; // a time-out that means no limit

    // Waits until the condition holds or the time is over, and tells nothing: look at your own state afterwards. It
    // asks at once, then once a frame, and a frame counts as one second of real time at most. Without a condition it
    // is a plain delay, which may be over at once: a loop waits with Seconds.
    //   co_await TimerOld::WaitForFinish([this] { return _isAnswered; }, TimeFuncType::RealTime, 5);
    static Routine WaitForFinish(std::function<bool()> finishChecker, TimeFuncType funcType, float timeout);

    void StartTimer();
    void StartTimer(float desireElapsedTime);
    void StopTimer();
    void Reset() { StopTimer(); }
    void PauseTimer();
    void ResumeTimer();

    float desireElapsedTime = 0; // seconds; the target
    float GetElapsedTime() const;
    float GetElapsedRate() const; // of the target; 1 without one
    bool IsOnTime() const { return desireElapsedTime <= GetElapsedTime(); }
    bool IsStarted() const { return TestEventBitFlag(EventBitFlag::Started); }
    bool IsRunning() const { return TestEventBitFlag(EventBitFlag::Running); }
    void ForceAddElapsedTime(float seconds) { _lastElapsedTime += seconds; }

    // The higher bits are free for the owner.
    enum class EventBitFlag : uint8_t { Started = 1, Resumed = 2, Running = Started | Resumed };
    bool TestEventBitFlag(EventBitFlag flag) const { return (_eventFlag & uint8_t(flag)) == uint8_t(flag); }
    void SetEventBitOn(EventBitFlag flag) { _eventFlag |= uint8_t(flag); }
    void SetEventBitOff(EventBitFlag flag) { _eventFlag &= uint8_t(~uint8_t(flag)); }

private:
    friend class TimerOldFactory;
    void OnFrame() override { _time = timeFunc(); }

    double (*timeFunc)() = &Clock::GameTime;
    double _time = 0; // at the last frame or start
    double _lastResumeTime = 0;
    double _lastElapsedTime = 0; // gathered before the last pause
    uint8_t _eventFlag = 0;
};
