#include "engine/core/Clock.h"

#include <algorithm>
#include <atomic>
#include <ctime>
#include <utility>

// Animations go on after a time in the background instead of jumping to their end.
static constexpr float kLongestGameDelta = 0.333f;

Clock::Now Clock::s_now;
float Clock::s_timeScale = 1;

namespace {
std::atomic<double> s_start;
std::atomic<double> s_manual { -1 }; // real time as it was set; below 0 while it follows the machine
int s_holds; // that have yet to end
bool s_isHeld; // by them, and not by steps

// Runs on while the machine sleeps: the length of a pause decides about a new login.
double MachineTime()
{
    timespec now;
    clock_gettime(CLOCK_BOOTTIME, &now);
    return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
}
} // namespace

double Clock::RealTime()
{
    const double manual = s_manual;
    return manual >= 0 ? manual : MachineTime() - s_start;
}

void Clock::Reset()
{
    s_now = {};
    s_timeScale = 1;
    s_manual = -1;
    s_isHeld = false;
    s_start = MachineTime();
}

void Clock::Begin(double realTime)
{
    const double delta = realTime - s_now.Unscaled;
    s_now.Unscaled = realTime;
    s_now.UnscaledDelta = float(delta);
    s_now.GameDelta = std::min(float(delta) * s_timeScale, kLongestGameDelta);
    s_now.Game += s_now.GameDelta;
    s_now.SmoothDelta += (s_now.GameDelta - s_now.SmoothDelta) * 0.2f;
    while (s_now.Fixed + FixedDelta() <= s_now.Game)
        s_now.Fixed += FixedDelta();
}

void Clock::SetManual(double realTime) { s_manual = realTime; }

void Clock::Hold()
{
    if (s_holds++ > 0 || s_manual >= 0)
        return;
    s_manual = RealTime();
    s_isHeld = true;
}

void Clock::GoOn()
{
    if (--s_holds > 0 || !std::exchange(s_isHeld, false))
        return;
    s_start = MachineTime() - s_manual;
    s_manual = -1;
}
