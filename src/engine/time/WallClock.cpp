#include "engine/time/WallClock.h"

using std::chrono::floor;

UtcDateTime WallClock::UtcNow() const
{
    if (_isSet)
        return UtcDateTime(UtcDateTime::Span(_microseconds));
    return UtcDateTime(floor<UtcDateTime::Span>(std::chrono::system_clock::now().time_since_epoch()));
}

LocalDateTime WallClock::Now() const
{
    if (_isSet)
        return LocalDateTime(UtcNow().Since1970() + std::chrono::minutes(_minutesEast));
    return ToLocal(UtcNow());
}

void WallClock::Set(UtcDateTime time, int minutesEast)
{
    _microseconds = time.Since1970().count();
    _minutesEast = minutesEast;
    _isSet = true;
}
