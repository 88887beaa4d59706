#pragma once
#include "engine/time/DateTime.h"

// The date and time of day, which tests can set. It may jump: never measure a span with it. Any thread.
class WallClock {
public:
    static UtcDateTime UtcNow();
    static LocalDateTime Now();

    // From now on the clock stands still at this time, in a zone so many minutes east of Greenwich.
    static void Set(UtcDateTime time, int minutesEast = 0);
    // It shows the machine's time again.
    static void Reset();
};
