/*
 * Gives the system's time or, between Set and Reset, a fixed one with its own zone.
 */
#include "engine/time/WallClock.h"

#include <atomic>

using std::chrono::floor;

static std::atomic<bool> s_isSet = false;
static std::atomic<int64_t> s_microseconds = 0;
static std::atomic<int> s_minutesEast = 0;

UtcDateTime WallClock::UtcNow()
{
    if (s_isSet)
        return UtcDateTime(UtcDateTime::Span(s_microseconds));
    return UtcDateTime(floor<UtcDateTime::Span>(std::chrono::system_clock::now().time_since_epoch()));
}

LocalDateTime WallClock::Now()
{
    // The device's zone plays no part here: 90 minutes east, 12:00 UTC is 13:30.
    if (s_isSet)
        return LocalDateTime(UtcNow().Since1970() + std::chrono::minutes(s_minutesEast));
    return ToLocal(UtcNow());
}

void WallClock::Set(UtcDateTime time, int minutesEast)
{
    s_microseconds = time.Since1970().count();
    s_minutesEast = minutesEast;
    // Last, so that a thread which sees the flag finds time and zone in place.
    s_isSet = true;
}

void WallClock::Reset() { s_isSet = false; }
