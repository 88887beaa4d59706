/*
 * Adds one to the stored count at each check-up until the goal is met.
 */
#include "data/experience/AppExperienceConditionUse.h"

#include "engine/basics/Numbers.h"

void AppExperienceConditionUse::CheckUp()
{
    if (IsDone())
        return;
    // A count that is missing or unreadable starts again from 0.
    const int32_t count = ParseNumber<int32_t>(Value().value_or("0")).value_or(0);
    SetValue(std::to_string(count + 1));
    Update();
}

bool AppExperienceConditionUse::IsReached(const std::string& count, const std::string& goal) const
{
    return std::stoi(count) >= std::stoi(goal);
}
