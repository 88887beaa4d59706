/*
 * Counts by the calendar: the stored value is the day it began, which a check-up leaves as it is
 * and only compares with the clock again.
 */
#pragma once
#include "data/experience/IAppExperienceCondition.h"

// So many days have passed since the first one.
class AppExperienceConditionDays : public IAppExperienceCondition {
public:
    AppExperienceConditionDays(int32_t handlerID, IAppExperienceConditionData& conditionData)
        : IAppExperienceCondition(handlerID, conditionData, AppExperienceConditionType::kDays)
    {
    }
    void CheckUp() override { Update(); }

private:
    std::string FirstValue() const override;
    bool IsReached(const std::string& startDate, const std::string& days) const override;
};
