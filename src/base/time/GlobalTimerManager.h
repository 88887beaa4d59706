#pragma once
#include <array>

#include "base/shared/SingletonComponent.h"
#include "base/time/GlobalTimer.h"

// The three global clocks. Lives for the whole run.
class GlobalTimerManager : public SingletonComponent<GlobalTimerManager> {
public:
    // Throws for Max and beyond.
    GlobalTimer& GetTimer(GlobalTimer::TimerType type) { return _timers.at(size_t(type)); }
    float GetElapsedTime(GlobalTimer::TimerType type) { return GetTimer(type).GetElapsedTime(); }
    float GetDeltaTime(GlobalTimer::TimerType type) { return GetTimer(type).GetDeltaTime(); }

private:
    void OnFrame() override
    {
        for (GlobalTimer& timer : _timers)
            timer.Proc();
    }

    std::array<GlobalTimer, size_t(GlobalTimer::TimerType::Max)> _timers;
};
