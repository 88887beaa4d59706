#pragma once
#include "engine/time/DateTime.h"

// The leaderboards begin anew each Monday, midnight UTC.

// The number by which client and servers know the boards that count now: the year, followed by the number of the last
// full week, both as digits.
int BoardWeek(UtcDateTime now);
UtcDateTime NextBoardWeek(UtcDateTime now);
