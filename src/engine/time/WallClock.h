#pragma once
#include "engine/time/DateTime.h"
#include <atomic>

// The date and time of day, which tests can set. It may jump: never measure a span with it.
class WallClock {
public:
    UtcDateTime UtcNow() const;
    LocalDateTime Now() const;

    // From now on the clock stands still at this time, in a zone so many minutes east of Greenwich.
    void Set(UtcDateTime time, int minutesEast = 0);

private:
    std::atomic<bool> _isSet = false;
    std::atomic<int64_t> _microseconds = 0;
    std::atomic<int> _minutesEast = 0;
};
