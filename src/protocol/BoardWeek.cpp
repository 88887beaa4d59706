#include "protocol/BoardWeek.h"

static constexpr int kMonday = 1;
static constexpr double kWeekSeconds = 7 * 24 * 3600;

static UtcDateTime NextMonday(UtcDateTime date) { return date.AddDays((kMonday + 7 - date.Weekday()) % 7); }

// A year's first week begins with its first Monday; the days before belong to the last week of the year before.
static int WeekOfYear(UtcDateTime date)
{
    const UtcDateTime first = NextMonday(UtcDateTime(date.Year(), 1, 1));
    return date < first ? WeekOfYear(UtcDateTime(date.Year() - 1, 12, 31)) : 1 + int((date - first) / kWeekSeconds);
}

int BoardWeek(UtcDateTime now)
{
    return std::stoi(std::to_string(now.Year()) + std::to_string(WeekOfYear(now.AddDays(-7))));
}

UtcDateTime NextBoardWeek(UtcDateTime now)
{
    const UtcDateTime tomorrow = UtcDateTime(now.Year(), now.Month(), now.Day()).AddDays(1);
    return NextMonday(tomorrow);
}
