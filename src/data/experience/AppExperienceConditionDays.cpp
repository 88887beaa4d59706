/*
 * Keeps the first day as local date text and compares it with the clock: begun on the 10th with
 * goal 3, it is met from the 13th on.
 */
#include "data/experience/AppExperienceConditionDays.h"

#include "engine/time/WallClock.h"

static constexpr const char* kDateFormat = "yyyy-MM-dd";

std::string AppExperienceConditionDays::FirstValue() const { return WallClock::Now().Print(kDateFormat); }

bool AppExperienceConditionDays::IsReached(const std::string& startDate, const std::string& days) const
{
    return WallClock::Now() >= LocalDateTime::Parse(startDate, kDateFormat).AddDays(std::stoi(days));
}
